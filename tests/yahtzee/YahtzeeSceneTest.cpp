#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/ChallengeReplay.h"
#include "app/product/yahtzee/views/YahtzeeGameScene.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Shortage.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Places.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "server/tables/YahtzeeTable.h"
#include "support/Dice.h"
#include "support/ServerTest.h"
#include "support/StandInHost.h"
#include "support/YahtzeeFinger.h"
#include "support/YahtzeePlayer.h"
#include "support/YahtzeeWay.h"

namespace yahtzee {

namespace {

class YahtzeeSceneTest : public ServerTest {
protected:
    YahtzeeSceneTest()
    {
        useTable(GAME_YAHTZEE_ID);
        Views::replace("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("hall"); });
        logInAs("layla", GAME_YAHTZEE_ID);
        app->userData->setLanguage("en");
    }

    void enter(RoomKind kind)
    {
        dev->trouble = {};
        app->enterScene("Hall");
        advance(0);
        YahtzeeWay::open(account());
        const YahtzeeWay way{kind};
        gotoGameScene(ask(way.request(), way.terms()));
        ASSERT_TRUE(wait([&] { return match() != nullptr; }));
        table = std::dynamic_pointer_cast<server::YahtzeeTable>(dev->lobby.findTable(match()->room().room_id));
    }
    static YahtzeeGameScene* match() { return dynamic_cast<YahtzeeGameScene*>(AppBase::getRunningScene()); }
    static Node* resultView() { return AppBase::getRunningScene()->find("sp_confirm"); }
    static std::string totals()
    {
        const Node& scene = *AppBase::getRunningScene();
        return scene.find("node_player1")->find<Label>("text_score")->text() + " " +
               scene.find("node_player2")->find<Label>("text_score")->text();
    }

    template <class Condition> bool playUntil(Condition condition)
    {
        constexpr double kLongest = 3 * 3600;
        for (const double start = stage.time(); !condition() && stage.time() < start + kLongest && !HasFailure();) {
            if (const auto touch = YahtzeeFinger::next(*AppBase::getRunningScene()))
                tap(*touch);
            stage.advance(0.1f);
        }
        return condition();
    }

    std::shared_ptr<server::YahtzeeTable> table;
};

class YahtzeeScenesTest : public YahtzeeSceneTest, public testing::WithParamInterface<RoomKind> {};

/// Plays one match of each kind, or as many as the variable MATCHES says, over a line that breaks now and then.
TEST_P(YahtzeeScenesTest, AMatchIsPlayedToItsResult)
{
    const char* matches = getenv("MATCHES");
    const ::Dice dice;
    for (int left = matches ? atoi(matches) : 1; left > 0; --left) {
        dev->lobby.isStrange = Random::whole(0, 1);
        ASSERT_NO_FATAL_FAILURE(enter(GetParam()));
        ASSERT_TRUE(playUntil([&] {
            dev->trouble.breakAfterSent = Random::whole(1, 400) == 1 ? 0 : server::Trouble::kNever;
            return resultView() != nullptr;
        }));
        EXPECT_EQ(table->refusals(), 0);
        EXPECT_EQ(match()->room().getMyInfo()->sheet.boxes,
                  table->referee()->find(app->userData->playerId)->sheet.boxes);
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, YahtzeeScenesTest,
                         testing::Values(RoomKind::Stage, RoomKind::Friends, RoomKind::Challenge, RoomKind::Answer,
                                         RoomKind::Ranked),
                         [](const auto& kind) { return YahtzeeWay{kind.param}.name(); });

TEST_F(YahtzeeSceneTest, WhoChallengesAFriendReadsThatTheFriendPlaysLater)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Challenge));
    const std::string& name = match()->room().getOpponent()->nickname;
    const auto says = [&] {
        return match()->search([&](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            return label && label->visible() &&
                   label->text().find(name + "\u2069 will play later") != std::string::npos;
        });
    };
    EXPECT_TRUE(wait(says));
    advance(2); // until both players have been introduced
    tap({5, 5});
    EXPECT_FALSE(says());
    ASSERT_TRUE(playUntil([] { return resultView() != nullptr; }));
    EXPECT_TRUE(says());
}

TEST_F(YahtzeeSceneTest, ATapEndsTheIntroduction)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Stage));
    advance(0.3f);
    ASSERT_TRUE(Cover::isAnyOpen());
    tap({5, 5});
    advance(0.25f);
    EXPECT_FALSE(Cover::isAnyOpen());
}

/// The player uses the scene, and the friend a client that shows nothing.
TEST_F(YahtzeeSceneTest, TwoFriendsPlayToTheirResults)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Friends));
    server::Account& account = *dev->lobby.logIn("omar");
    ASSERT_TRUE(dev->lobby.sitDown(account, *table));
    const auto guest = std::make_shared<GameUser>(account.playerId, account.aid, account.sessionId);
    guest->line->onConnected([&] {
        guest->line->send(1, {account.sessionId, table->roomId, account.playerId, account.aid});
    });
    guest->line->connect("127.0.0.1", dev->lobby.gamePort);
    YahtzeePlayer player(*guest);
    ASSERT_TRUE(playUntil([&] {
        player.act();
        return resultView() && guest->result;
    }));
    EXPECT_EQ(guest->result->winnerId, match()->room().result->winnerId);
    EXPECT_EQ(guest->getOpponent()->sheet.boxes, match()->room().getMyInfo()->sheet.boxes);
    EXPECT_EQ(table->refusals(), 0);
}

TEST_F(YahtzeeSceneTest, AFriendsRoomCanBeLeftBeforeItsMatch)
{
    Files::setRoots({"res", "build/assets"}); // finds the pictures, without which nodes have no size to tap
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Friends));
    ASSERT_TRUE(wait([] { return match()->find("btn_start") != nullptr; }));
    EXPECT_FALSE(match()->find<Button>("btn_start")->enabled()) << "nobody else is here";
    tap(match()->find("btn_back"));
    EXPECT_TRUE(wait([] { return !match(); }));
}

TEST_F(YahtzeeSceneTest, WhoLeavesAMatchHasLostIt)
{
    Files::setRoots({"res", "build/assets"});
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Ranked));
    ASSERT_TRUE(wait([] { return match()->room().room_state == 1; }));
    tap(match()->find("btn_back"));
    advance(0.5f);
    tap(stage.scene()->find("btn_cancel")); // the alert lies over the match, not in it
    advance(0.5f);
    EXPECT_FALSE(table->referee()->isOver()) << "the player has cancelled";
    tap(match()->find("btn_back"));
    advance(0.5f);
    tap(stage.scene()->find("btn_sure"));
    ASSERT_TRUE(wait([] { return resultView() != nullptr; }));
    EXPECT_TRUE(match()->find("title_lost"));
    EXPECT_NE(table->referee()->getWinner(), app->userData->playerId);
}

TEST_F(YahtzeeSceneTest, WhoRollsOnAndOnBuysNoRoll)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Stage));
    Node* roll = nullptr;
    ASSERT_TRUE(wait([&] {
        roll = match()->find("btn_roll");
        return roll && roll->isClickable && roll->visibleOnStage();
    }));
    const PlayerInfo& me = *match()->room().getMyInfo();
    const long long diamonds = account().diamonds;
    for (int taps = 0; taps < 40; ++taps) {
        tap(roll);
        advance(0.2f);
    }
    EXPECT_EQ(me.leftFreeRolls(), 0);
    EXPECT_EQ(account().diamonds, diamonds);
    advance(1);
    tap(roll);
    EXPECT_TRUE(wait([&] { return account().diamonds == diamonds - Side::kRollPrice; }));
}

TEST_F(YahtzeeSceneTest, WhoIsLedBackToAMatchPlaysByHandAgain)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Ranked));
    ASSERT_TRUE(wait([] { return match()->room().room_state == 1; }));
    match()->room().ask(AskAutoPlay{true});
    ASSERT_TRUE(wait([] { return match()->room().getMyInfo()->autoPlay; }));
    goAway(1);
    EXPECT_TRUE(wait([] { return match() && !match()->room().getMyInfo()->autoPlay; }));
}

TEST_F(YahtzeeSceneTest, WhoForgetsATurnFeelsThePhoneAndSeesTheDiceAgain)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Ranked));
    StandInHost phone(StandInHost::Android);
    advance(5); // until the players have been introduced
    tap(match()->find("btn_chat"));
    ASSERT_TRUE(match()->find<TextField>("edix_bg"));
    match()->find<TextField>("edix_bg")->beginEditing();
    type("good luck");
    const auto isCalled = [&] { return phone.lastCall.find("vibrate") == 0; };
    for (const double start = stage.time(); !isCalled() && stage.time() < start + 2 * kTurnSeconds;)
        stage.advance(0.1f);
    EXPECT_TRUE(isCalled());
    EXPECT_TRUE(match()->find("edix_bg")) << "there is time";
    advance(6);
    EXPECT_FALSE(match()->find("edix_bg"));
    tap(match()->find("btn_chat"));
    EXPECT_EQ(match()->find<TextField>("edix_bg")->text(), "good luck");
}

TEST_F(YahtzeeSceneTest, InAnotherWindowTheMarkStaysAtTheLatestPoints)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Ranked));
    ASSERT_TRUE(playUntil([] { return match()->find("latest") != nullptr; }));
    const Node& mark = *match()->find("latest");
    const Node* points =
        match()->search([](const Node& node) { return node.name().rfind("text_enemy_", 0) == 0 && node.visible(); });
    ASSERT_TRUE(points);
    const auto beyondEdge = [&] { return mark.position().x - points->position().x - points->size().width / 2; };
    const float before = beyondEdge();
    stage.setWindow({1400, 1280});
    advance(0);
    EXPECT_NEAR(beyondEdge(), before, 1);
}

TEST_F(YahtzeeSceneTest, VideosBringGoldWhereNobodyWaits)
{
    const auto offersVideo = [] { return Shortage::open(*AppBase::getRunningScene())->find("btn_watch") != nullptr; };
    app->enterScene("Hall");
    advance(0);
    EXPECT_TRUE(offersVideo());
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Stage));
    EXPECT_FALSE(offersVideo());
}

/// The pet's button gets a tick once the player has done what the pet's skill asks for.
TEST_F(YahtzeeSceneTest, ThePlayerSeesHowThePetsSkillWorks)
{
    constexpr int kTiger = 5017;
    account().items[kTiger] = 1;
    account().petId = kTiger;
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Ranked));
    GameUser& room = match()->room();
    ASSERT_TRUE(wait([&] { return room.getMyInfo() && room.room_state == 1; }));
    const Node& reached = *match()->find("node_player1")->find("btn_skill")->find("reached");
    const auto score = [&](int category, int face) {
        OwnScore score;
        score.turn = {category, 5 * face, 0, 0, 0, {face, face, face, face, face}};
        room.dataDispatch(OwnScore::command, Entries::write(score));
        advance(5);
    };
    score(Sixes, 6);
    EXPECT_FALSE(reached.visible());
    score(5, 5);
    EXPECT_FALSE(reached.visible());
    score(4, 4);
    EXPECT_TRUE(reached.visible());
}

TEST_F(YahtzeeSceneTest, APlayedChallengeCanBeWatchedAgain)
{
    ASSERT_NO_FATAL_FAILURE(enter(RoomKind::Challenge));
    ASSERT_TRUE(playUntil([] { return resultView() != nullptr; }));
    Files::setRoots({"res", "build/assets"});
    app->enterScene("Hall");
    advance(0);
    const Node& hall = *AppBase::getRunningScene();
    ChallengeReplay::open(toInteger(ask(yahtzee::Requests::kGetChallengeRecords)["data"].front(), "id"));
    ASSERT_TRUE(wait([&] { return hall.child(ChallengeReplay::kTag) != nullptr; }));
    EXPECT_FALSE(YahtzeeFinger::next(hall)) << "there is nothing to touch";
    tap(hall.find("btn_menu"));
    advance(0.5f);
    tap(hall.find("btn_setting"));
    Node* settings = hall.search([](const Node& node) { return dynamic_cast<const Settings*>(&node); });
    ASSERT_TRUE(settings) << "but the menu";
    settings->remove();
    ASSERT_TRUE(playUntil([] { return resultView() != nullptr; }));
    std::string expected;
    for (const Referee::Player& player : table->referee()->getPlayers())
        expected += (expected.empty() ? "" : " ") + std::to_string(player.sheet.total);
    EXPECT_EQ(totals(), expected);
    advance(4);
    tap(resultView());
    EXPECT_FALSE(hall.child(ChallengeReplay::kTag));
}

TEST_F(YahtzeeSceneTest, TheFirstMatchLeadsToVictory)
{
    GameEntryArgs args;
    args.isGuide = true;
    app->userData->setLanguage("ar");
    app->enterScene("yahtzee/views/YahtzeeGameScene", args);
    advance(0);
    bool isBottleLit = false;
    ASSERT_TRUE(playUntil([&] {
        const ViewBase& scene = *AppBase::getRunningScene();
        const Node* bottle = scene.find("my_progress");
        for (const Node* dusk : scene.find("hints")->children())
            for (const Node* part : dusk->children())
                if (const auto* clip = dynamic_cast<const Clip*>(part); clip && clip->stencil() && bottle)
                    isBottleLit |= clip->stencil()->covers(middleOf(*bottle->parent()));
        if (!YahtzeeFinger::next(scene))
            tap({5, 5}); // leads to the next text
        return resultView() != nullptr;
    }));
    EXPECT_TRUE(isBottleLit) << "where Vexo speaks of it";
    EXPECT_EQ(totals().substr(0, 4), "214 ");
    EXPECT_TRUE(AppBase::getRunningScene()->find("title_win"));
}

} // namespace

} // namespace yahtzee
