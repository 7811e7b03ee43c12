#include "app/host/AndroidHost.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/GameUserOffline.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "engine/io/Secrets.h"
#include "engine/ui/ScrollView.h"
#include "packages/mvc/Cover.h"
#include "tests/support/DiceHallTest.h"
#include "tests/support/EmptyTable.h"

namespace {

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
        const Wait wait; // shows the waiting view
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

TEST_F(AppTest, TheBackKeyAsksWhetherToLeaveAlsoBeforeTheFirstView)
{
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    answer({{{"code", 402}}});
    app->enterLoginScene();
    for (const char* what : {"waits", "has failed"}) {
        const size_t said = messages().size();
        stage.keyReleased(Key::Back);
        EXPECT_GT(messages().size(), said) << what;
        stage.keyReleased(Key::Back);
        EXPECT_EQ(messages().size(), said) << what;
        ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    }
    stage.keyReleased(Key::Back);
    advance(1);
    tap(Cover::top()->node().find("btn_sure"));
    advance(1);
    EXPECT_TRUE(stage.ended());
    Host::set(nullptr);
}

/// Questions that the back key must not answer for the player.
class BackKeyChoiceTest : public HallTest {
public:
    struct Choice {
        const char* name;
        void (BackKeyChoiceTest::*open)();
        /// Whether the back key leaves the question open.
        bool stays = false;
    };

    BackKeyChoiceTest() : HallTest(GAME_LUDO_ID) {}

    void enterHall()
    {
        app->enterHall({});
        advance(7); // until the hall's cards have stopped moving
    }
    void openCard(ludo::RoomKind kind)
    {
        running().find<ScrollView>("scrollview")->scrollTo({25 * float(kind - 1), 0});
        advance(0.1f);
        press(std::to_string(kind));
    }
    void offerSavedMatch()
    {
        Preferences::setText("offline" + std::to_string(app->userData->playerId), R"([{"person": 3, "model": 2}])");
        enterHall();
        openCard(ludo::PassAndPlay);
    }
    void offerLesson()
    {
        app->userData->setGuide(0);
        enterHall();
    }
    void practise()
    {
        offerLesson();
        press("btn_sure");
        ASSERT_TRUE(wait([] { return isIn("TolvaneOfflineScene"); }));
        advance(1);
    }
    void loseLineInMatch()
    {
        app->userData->refuseGuide();
        enterHall();
        openCard(ludo::TwoPlayers);
        press("btn_play");
        ASSERT_TRUE(wait([] { return isIn("TolvaneGameScene"); }));
        advance(2);
        dev->stop();
        ASSERT_TRUE(wait(
            [] { return running().network_loading && running().network_loading->find("btn_give_up")->visible(); }));
        advance(0.5f);
    }
    void loseServerAtLogin()
    {
        Preferences::setText("openid", "layla");
        Secrets::set("password", "any");
        app->enterScene("LoginSceneWin");
        advance(1);
        dev->stop();
        press("start_game");
        ASSERT_TRUE(wait([] { return Cover::top() != nullptr; }));
    }

    auto belongings()
    {
        const server::Account& player = account();
        return std::tuple(player.gold, player.table.lock(), app->userData->getGuide(),
                          ludo::GameUserOffline::getSaved(player.playerId), running().sceneName);
    }
};

TEST_F(BackKeyChoiceTest, NothingIsLostWithIt)
{
    const Choice choices[] = {
        {"a match that was put away", &BackKeyChoiceTest::offerSavedMatch},
        {"a lesson with its award", &BackKeyChoiceTest::offerLesson, true},
        {"the lesson's match", &BackKeyChoiceTest::practise, true},
        {"the notice of a lost line", &BackKeyChoiceTest::loseLineInMatch, true},
        {"TRY AGAIN or OFFLINE", &BackKeyChoiceTest::loseServerAtLogin},
    };
    for (const Choice& choice : choices) {
        SCOPED_TRACE(choice.name);
        ASSERT_NO_FATAL_FAILURE((this->*choice.open)());
        ASSERT_TRUE(wait([] { return Cover::top() != nullptr; }));
        const auto before = belongings();
        const Ref<Node> question = &Cover::top()->node();
        for (int key = 0; key < 2; ++key) { // the second press closes what the first may have opened
            stage.keyReleased(Key::Back);
            advance(0.5f);
            EXPECT_EQ(belongings(), before);
            if (!choice.stays)
                break;
        }
        EXPECT_EQ(bool(question), choice.stays);
        dev->start();
        advance(1);
    }
}

/// After a few seconds, the back key may end a search for an opponent, since the player loses nothing and can search
/// again.
TEST_F(DiceHallTest, TheBackKeyEndsASearchOnceThatMayBeGivenUp)
{
    dev->lobby.makers[GAME_YAHTZEE_ID] = server::Table::make<EmptyTable>;
    enterHall();
    tap(running().find("mode_12"));
    advance(1);
    const long long gold = account().gold;
    press("btn_match");
    ASSERT_TRUE(wait([this] { return account().table.lock() != nullptr; }));
    const Ref<Node> battle = &Cover::top()->node();
    const auto pressBack = [this] {
        stage.keyReleased(Key::Back);
        advance(1);
    };
    pressBack();
    EXPECT_TRUE(account().table.lock()) << "it has only begun";
    advance(3);
    pressBack();
    EXPECT_TRUE(wait([this] { return !account().table.lock(); }));
    EXPECT_TRUE(battle);
    EXPECT_EQ(account().gold, gold);
    pressBack();
    EXPECT_FALSE(battle);
}

} // namespace
