#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "packages/mvc/Cover.h"
#include "tests/support/DiceHallTest.h"

namespace {

/// In the dice game's hall, which has most screens of its own.
class BackKeyTest : public DiceHallTest {
protected:
    BackKeyTest()
    {
        enterHall();
        advance(1);
    }
    void pressBack()
    {
        stage.keyReleased(Key::Back);
        advance(0.5f);
    }
    bool isAsked() const { return !messages().empty(); }
};

TEST_F(BackKeyTest, ClosesEachScreenOfTheHallBeforeItAsks)
{
    for (const char* button : {"center_top_menu_scrathButtton", "center_top_menu_shopButtton",
                               "center_top_menu_packaceButtton", "center_top_menu_mallButtton", "bottom_set"}) {
        press(button);
        ASSERT_TRUE(Cover::top()) << button;
        pressBack();
        EXPECT_FALSE(Cover::top()) << button;
        EXPECT_FALSE(isAsked()) << button;
    }
    pressBack();
    EXPECT_TRUE(isAsked());
    pressBack();
    EXPECT_FALSE(isAsked());
}

TEST_F(BackKeyTest, ReachesNothingBelowWhatLiesOnTop)
{
    const Ref<Settings> settings = Settings::open(running());
    const Ref<Rules> rules = Rules::open(*settings);
    {
        const Wait wait; // for a server
        pressBack();
        EXPECT_TRUE(rules);
    }
    pressBack();
    EXPECT_FALSE(rules);
    EXPECT_TRUE(settings);

    const Ref<Node> question = AlertView::ask(*settings, {"", "Sure?"});
    pressBack();
    EXPECT_FALSE(question);
    const Ref<Node> next = AlertView::ask(*settings, {"", "Sure?"});
    settings->remove();
    EXPECT_FALSE(next) << "it goes with the view that has asked";
}

} // namespace
