#include "app/product/ludo/views/hall/LudoCreateLayer.h"
#include "app/product/ludo/views/match/LudoSelectView.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/common/KW.h"
#include "support/LessonTest.h"

#include <set>

namespace ludo {

namespace {

class LudoLessonTest : public LessonTest<HallTest> {
protected:
    LudoLessonTest() : LessonTest(GAME_LUDO_ID)
    {
        account().hints.clear();
        app->userData->guide_no_force.clear();
        app->userData->setGuide(0);
        app->enterHall({});
        advance(1);
    }

    /// Touches what he is shown, and nothing else. Everything comes between once at each point.
    template <class Condition> void followUntil(Condition isOver)
    {
        constexpr double kLongest = 600;
        std::set<std::pair<int, int>> disturbed;
        for (const double start = stage.time(); !isOver(); advance(0.5f)) {
            ASSERT_LT(stage.time(), start + kLongest) << "stopped at point " << awaited().first;
            if (wanted() && disturbed.insert(awaited()).second) {
                ASSERT_NO_FATAL_FAILURE(disturb());
                KW::remove(shown<LudoSelectView>()); // he is led back to the piece that opens it
            }
            if (const std::optional<Vec2> place = wanted())
                tap(*place);
        }
    }
};

TEST_F(LudoLessonTest, ANewPlayerIsLedFromTheFirstQuestionToHisFirstMatch)
{
    press("btn_sure");
    ASSERT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
    ASSERT_NO_FATAL_FAILURE(followUntil([] { return !app->userData->isGuide(); }));
    ASSERT_TRUE(wait([] { return shown<LudoResultLayer>(); }));
    advance(2);
    press("btn_lobby");
    ASSERT_NO_FATAL_FAILURE(followUntil([] { return isIn("TolvaneGameScene"); }));
}

TEST_F(LudoLessonTest, NobodyIsLedToATableThatHeCannotPay)
{
    app->userData->setGold(account().gold = 0);
    press("btn_cancel");
    advance(2);
    EXPECT_FALSE(wanted());
    press("1");
    ASSERT_TRUE(shown<LudoCreateLayer>());
    advance(1);
    EXPECT_FALSE(wanted());
    shown<LudoCreateLayer>()->remove();
    app->userData->setGold(1000);
    EXPECT_TRUE(wait([this] { return wanted().has_value(); }));
}

} // namespace

} // namespace ludo
