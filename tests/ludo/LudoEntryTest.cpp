#include "app/Call.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/views/hall/TeamLobby.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/lobby/HallScene.h"
#include "app/utils/views/match/RoomEntry.h"
#include "packages/mvc/Views.h"
#include "support/AppTest.h"
#include "support/GamePeer.h"

namespace {

using Lines = std::vector<std::string>;

struct Hall : HallScene {
    Hall() : HallScene("hall", {}) {}
};

class LudoEntryTest : public AppTest {
protected:
    LudoEntryTest()
    {
        Views::replace("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<Hall>(); });
        logIn();
        args.url = " 127.0.0.1 ";
        args.port = peer.port();
        args.teamId = 5;
    }

    /// Goes from the hall into a new room. Returns what the client sends first.
    Lines enter(void (*way)(const GameEntryArgs&))
    {
        AlertView::clear();
        app->seats = std::make_unique<Seats>();
        app->enterScene("Hall");
        advance(0);
        auto room = std::make_shared<ludo::GameUser>(7001, 42, "session");
        room->room_id = 100;
        app->gameUser = room;
        way(args);
        return connect();
    }
    Lines connect()
    {
        wait([&] { return peer.called(); });
        peer.accept();
        advance(0.5f);
        return peer.heard(1);
    }
    void hear(int command, const json& data)
    {
        peer.say(command, data);
        advance(0.5f);
    }
    static bool isInMatch() { return AppBase::getRunningScene()->sceneName == "ludo/views/TolvaneGameScene"; }
    static bool waits() { return bool(AppBase::getRunningScene()->network_loading); }

    /// The farewell, and the heartbeat that asks whether the server has read it.
    const Lines kFarewell{"103 {}", "100 {}"};
    GamePeer peer;
    GameEntryArgs args;
};

TEST_F(LudoEntryTest, TheServerLetsThePlayerInOrSaysWhyNot)
{
    struct Case {
        int status;
        const char* text;
    };
    for (auto way : {ludo::enterRoom, ludo::enterTeam})
        for (const Case& c : {Case{1, "LOGIN_FAULT_NOT_ROOM"}, Case{6, "LOGIN_FULL_PLAYER"}, Case{7, nullptr},
                              Case{9, "LOGIN_FREE_ROOM"}}) {
            enter(way);
            EXPECT_TRUE(waits());
            hear(1, {c.status});
            EXPECT_EQ(messages(), c.text ? Lines{LudoConfigHelp::getTip(c.text)} : Lines()) << c.status;
            EXPECT_FALSE(isInMatch() || waits() || app->gameUser->line->isConnected()) << c.status;
        }
}

TEST_F(LudoEntryTest, MessagesWaitForTheScene)
{
    Call::current.isUntold = true;
    EXPECT_EQ(enter(ludo::enterRoom), Lines{"1 [\"session\",100,7001,42,1]"});
    EXPECT_FALSE(Call::current.isUntold);
    auto& room = dynamic_cast<ludo::GameUser&>(*app->gameUser);
    hear(2, Entries::write(ludo::RoomInfo{1, 100, 3}));
    EXPECT_EQ(room.entry_id, 0) << "nobody is there to show it";
    hear(1, {0});
    EXPECT_TRUE(isInMatch());
    EXPECT_EQ(room.room_type, 3);
}

TEST_F(LudoEntryTest, ATeamWaitsForItsMatch)
{
    int calls = 0;
    bool isOut = false;
    args.own = ludo::TeamEntry{[&](const ludo::TeamEntered&) { ++calls; }, [&] { isOut = true; }};
    EXPECT_EQ(enter(ludo::enterTeam), Lines{"101 [5,7001]"});
    EXPECT_TRUE(waits());
    hear(102, {0});
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(waits() || isInMatch());
    hear(1, {0});
    EXPECT_TRUE(isInMatch());
    app->gameUser->resync();
    EXPECT_EQ(connect(), Lines{R"(1 ["session",100,7001,42,0.0,0.0])"}) << "to the match, not to the team";
    enter(ludo::enterTeam);
    EXPECT_FALSE(isOut);
    hear(104, {0});
    EXPECT_TRUE(isOut) << "the server has broken up the team";
    EXPECT_FALSE(app->gameUser->line->isConnected());
}

TEST_F(LudoEntryTest, WhoeverLeavesATeamWhileTheLineIsLostHasLeftIt)
{
    args.own = ludo::TeamEntry{};
    enter(ludo::enterTeam);
    hear(102, {0});
    peer.hangUp();
    ASSERT_TRUE(wait([] { return !app->gameUser->line->isConnected(); }));
    ludo::TeamLobby::leave();
    EXPECT_EQ(connect(), Lines{"101 [5,7001]"}) << "the match may have begun meanwhile";
    hear(102, {0});
    EXPECT_EQ(peer.heard(1), kFarewell) << "else the match begins, and takes the stake";
}

TEST_F(LudoEntryTest, WhoeverGoesElsewhereTellsTheWaitingTeamSo)
{
    const GamePeer other;
    const auto joinFriend = [&] {
        enterNamedRoom({{"gameServer", {{"url", "127.0.0.1"}, {"port", other.port()}, {"game_id", GAME_LUDO_ID}}},
                        {"room", {{"room_id", 55}, {"hid", 4}}}},
                       Game::HallGame);
    };
    const std::function<void()> ways[] = {joinFriend, [] { app->enterHall(); }};
    for (const auto& goElsewhere : ways) {
        enter(ludo::enterTeam);
        hear(102, {0});
        goElsewhere();
        advance(0.5f);
        EXPECT_EQ(peer.heard(1), kFarewell) << "else the match begins without the player, and takes the stake";
        hear(104, {0});
    }
    enter(ludo::enterTeam);
    hear(102, {0});
    hear(1, {0});
    ASSERT_TRUE(isInMatch());
    joinFriend();
    advance(0.5f);
    EXPECT_EQ(peer.heard(), Lines{}) << "the player can come back to a match";
}

TEST_F(LudoEntryTest, AMatchThatBeginsWhileALineIsLostIsFound)
{
    const json match{{"code", 200},
                     {"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}}},
                     {"room", {{"room_id", 55}, {"hid", 2}}}};
    answer({match});
    enter(ludo::enterTeam);
    hear(102, {0});
    peer.hangUp();
    ASSERT_TRUE(wait([] { return !app->gameUser->line->isConnected(); }));
    EXPECT_EQ(connect(), Lines{"101 [5,7001]"});
    hear(102, {9}); // the server has no such team any more
    EXPECT_EQ(connect(), Lines{"1 [\"session\",55,7001,42,0]"});
    hear(1, {0});
    EXPECT_TRUE(isInMatch());
}

/// The match has begun. But the line is lost before the client knows the match's number.
TEST_F(LudoEntryTest, ATeamsMatchThatHasNotToldItsNumberIsFound)
{
    answer({{{"code", 200},
             {"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}}},
             {"room", {{"room_id", 55}, {"hid", 2}}}}});
    enter(ludo::enterTeam);
    hear(102, {0});
    app->gameUser->room_id = 0;
    hear(1, {0});
    ASSERT_TRUE(isInMatch());
    advance(1);
    app->gameUser->resync();
    wait([&] { return peer.called(); });
    peer.accept();
    EXPECT_EQ(connect(), Lines{"1 [\"session\",55,7001,42,0]"});
}

TEST_F(LudoEntryTest, WhoseMatchIsNotFoundReadsSoAndGetsToTheHall)
{
    for (bool isInMatch : {true, false}) {
        enter(ludo::enterTeam);
        hear(102, {0});
        if (isInMatch) {
            app->gameUser->room_id = 0;
            hear(1, {0});
            ASSERT_TRUE(this->isInMatch());
            advance(1);
        }
        const Ref<ViewBase> before = AppBase::getRunningScene();
        server.answer(kPath, {{500, ""}, answerOf({{"responseData", {{"code", 200}}}})});
        app->gameUser->resync();
        wait([&] { return peer.called(); });
        peer.accept();
        advance(0.5f);
        if (!isInMatch)
            hear(102, {9}); // the server has no such team any more
        const std::string text = LudoConfigHelp::getTip("LOGIN_FREE_ROOM");
        ASSERT_TRUE(wait([&] { return messages() == Lines{text}; })) << "also when the first question was not answered";
        ASSERT_TRUE(wait([&] { return !before; }));
        EXPECT_EQ(AppBase::getRunningScene()->sceneName, "ludo/views/LudoHallScene");
        EXPECT_FALSE(waits());
    }
}

TEST_F(LudoEntryTest, WithoutAServerThereIsNoWay)
{
    args.port = 0;
    app->gameUser = std::make_shared<ludo::GameUser>(7001, 42, "session");
    app->enterScene("Hall");
    advance(0);
    ludo::enterRoom(args);
    EXPECT_EQ(messages().front(), LudoConfigHelp::getTip("SESSION_ERROR"));
}

} // namespace
