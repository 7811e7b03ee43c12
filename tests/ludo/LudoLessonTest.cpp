/*
 * Plays the beginner's lesson from the hall through the practice match and back, touching what the
 * lesson points to. The tests read two things over and over: awaited(), the step that the lesson
 * is at, and wanted(), the place it wants touched, if there is one. One test disturbs the lesson
 * with random touches, long frames and bad answers, and expects it to end with its gold all the
 * same. Time is the stage's own, so the limits are in simulated seconds.
 */
#include "app/product/ludo/views/hall/LudoCreateLayer.h"
#include "app/product/ludo/views/match/LudoSelectView.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/common/KW.h"
#include "engine/base/Random.h"
#include "engine/scene/TouchDispatcher.h"
#include "support/LessonTest.h"

#include <set>

namespace ludo {

namespace {

class LudoLessonTest : public LessonTest<HallTest> {
protected:
    // The hints and the guide's progress are wiped before enterHall(), so that the hall meets a
    // player who has seen nothing yet.
    LudoLessonTest() : LessonTest(GAME_LUDO_ID)
    {
        account().hints.clear();
        app->userData->guide_no_force.clear();
        app->userData->setGuide(0);
        app->enterHall({});
        advance(1);
    }

    /// Touches what the lesson points to, and calls disturb() once at each of its steps.
    template <class Condition> void followUntil(Condition isOver)
    {
        constexpr double kLongest = 600;
        std::set<std::pair<int, int>> disturbed;
        for (const double start = stage.time(); !isOver(); advance(0.5f)) {
            ASSERT_LT(stage.time(), start + kLongest) << "stopped at point " << awaited().first;
            // insert() reports true just for a step not seen before, so a step that lasts many
            // rounds is disturbed once.
            if (wanted() && disturbed.insert(awaited()).second) {
                ASSERT_NO_FATAL_FAILURE(disturb());
                KW::remove(shown<LudoSelectView>()); // makes the lesson point to the piece again, not to a value
            }
            // The place is asked for again, because the disturbance or the removed view may have
            // changed it.
            if (const std::optional<Vec2> place = wanted())
                tap(*place);
        }
    }

    void practise()
    {
        press("btn_sure");
        ASSERT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
    }
    /// Does something that a slow phone, a bad network or a restless finger would do.
    void fidget()
    {
        constexpr float kSlowFrame = 6;
        const Size screen = stage.size();
        std::vector<Vec2> places{{Random::real(0, screen.width), Random::real(0, screen.height)}};
        for (const Node* button : TouchDispatcher::buttonsIn(running()))
            places.push_back(middleOf(*button));
        // Cases 1 to 3 return without a touch. Case 4 may touch the closing question and then goes
        // on to the touch below, as do the draws from 5 to 10, which have no case.
        switch (Random::whole(1, 10)) {
        case 1: return stage.advance(kSlowFrame);
        case 2: dev->trouble.answers = Random::onceIn(2) ? server::Trouble::Lost : server::Trouble::WebPage; return;
        case 3: dev->trouble.answers = server::Trouble::Right; return;
        case 4: // something is touched in the same frame in which a question closes
            stage.keyReleased(Key::Back);
            advance(0.5f);
            if (const auto* question = dynamic_cast<const AlertView*>(Cover::top()))
                touch(middleOf(*question->find("btn_cancel")));
        }
        touch(Random::oneOf(places));
    }
    void touch(Vec2 place)
    {
        // No frame passes between the two events, so nothing on the stage can react in between.
        stage.touchBegan(0, place);
        stage.touchEnded(0, place);
    }
};

TEST_F(LudoLessonTest, ANewPlayerIsLedFromTheFirstQuestionToTheFirstMatch)
{
    ASSERT_NO_FATAL_FAILURE(practise());
    ASSERT_NO_FATAL_FAILURE(followUntil([] { return !app->userData->isGuide(); }));
    ASSERT_TRUE(wait([] { return shown<LudoResultLayer>(); }));
    advance(2);
    press("btn_lobby");
    ASSERT_NO_FATAL_FAILURE(followUntil([] { return isIn("TolvaneGameScene"); }));
}

TEST_F(LudoLessonTest, TheWarningAboutTheThirdSixGoesByItself)
{
    constexpr int kWarning = 25;
    ASSERT_NO_FATAL_FAILURE(practise());
    // followUntil() checks its condition before it taps, so the warning itself is never touched
    // and has to pass with time.
    ASSERT_NO_FATAL_FAILURE(followUntil([] { return awaited().first == kWarning; }));
    EXPECT_TRUE(wait([] { return awaited().first > kWarning; }));
}

TEST_F(LudoLessonTest, WhoLeavesTheLessonIsBackInTheHall)
{
    ASSERT_NO_FATAL_FAILURE(practise());
    advance(2);
    stage.keyReleased(Key::Back);
    advance(1);
    tap(Cover::top()->node().find("btn_sure"));
    ASSERT_TRUE(wait([] { return isIn("LudoHallScene"); }));
    EXPECT_TRUE(wait([this] { return shown<PopUpLudoAlert>(); })) << "the lesson is offered again";
}

class LudoFidgetTest : public LudoLessonTest, public testing::WithParamInterface<uint32_t> {};

TEST_P(LudoFidgetTest, TheLessonEndsWithItsGold)
{
    constexpr double kLongest = 1200;
    constexpr int kPrize = 500;
    ASSERT_NO_FATAL_FAILURE(practise());
    // Seeding after practise() lets the disturbances start from the same point of the sequence for
    // a given seed.
    Random::seed(GetParam());
    const long long gold = account().gold;
    int disturbances = 200;
    for (const double start = stage.time(); app->userData->isGuide(); stage.advance(0.1f)) {
        ASSERT_LT(stage.time(), start + kLongest) << "stopped at point " << awaited().first;
        // Once the 200 disturbances are used up, the first condition fails and each further round
        // just follows the lesson, so it can still reach its end.
        if (disturbances > 0 && !Random::onceIn(3)) {
            --disturbances;
            fidget();
        } else if (const std::optional<Vec2> place = wanted(); place) {
            tap(*place);
        }
    }
    EXPECT_EQ(disturbances, 0);
    // The last fidget may have left the answers lost or garbled, and that setting stays until it
    // is changed.
    dev->trouble.answers = server::Trouble::Right;
    EXPECT_TRUE(wait([&] { return account().gold == gold + kPrize; }));
}

INSTANTIATE_TEST_SUITE_P(Seeds, LudoFidgetTest, testing::Values(1u, 6u, 21u, 49u));

TEST_F(LudoLessonTest, NobodyIsLedToATableThatTheyCannotPay)
{
    // One statement empties both the account and the app's own copy of the gold.
    app->userData->setGold(account().gold = 0);
    press("btn_cancel");
    advance(2);
    EXPECT_FALSE(wanted());
    press("1");
    ASSERT_TRUE(shown<LudoCreateLayer>());
    advance(1);
    EXPECT_FALSE(wanted());
    shown<LudoCreateLayer>()->remove();
    // Just the app's copy is raised here, while the account stays at 0.
    app->userData->setGold(1000);
    EXPECT_TRUE(wait([this] { return wanted().has_value(); }));
}

} // namespace

} // namespace ludo
