#include "app/utils/seats/Seats.h"
#include "app/Call.h"
#include "app/host/AndroidHost.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/views/hall/TeamLobby.h"
#include "app/product/spy/views/SpyHallScene.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/network/RoomReply.h"
#include "app/utils/views/LoginReply.h"
#include "app/utils/views/common/Loading.h"
#include "support/AppTest.h"
#include "support/GamePeer.h"

#include <chrono>
#include <thread>

namespace {

using Lines = std::vector<std::string>;

class SeatsTest : public AppTest {
protected:
    SeatsTest()
    {
        Files::setRoots({"res", "build/assets"});
        Platform::gameId = GAME_LUDO_ID;
        logIn();
        app->userData->gameId = GAME_LUDO_ID;
        app->userData->refuseGuide();
        answer({{{"code", 200}}}); // the web server knows of no match
        app->enterHall();
        advance(0.5f);
    }

    void sitDown(int room = 55)
    {
        enterNamedRoom({{"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}, {"game_id", GAME_LUDO_ID}}},
                        {"room", {{"room_id", room}, {"hid", int(ludo::PrivateRoom)}}}},
                       Game::HallGame);
        EXPECT_EQ(meet(), Lines{"1 [\"session\"," + std::to_string(room) + ",7001,42,0]"});
        hear(1, {0});
        hearRoom(kWaits);
        ASSERT_TRUE(wait([] { return AppBase::getRunningScene()->isMatch(); }));
        advance(1);
    }
    Lines meet()
    {
        EXPECT_TRUE(wait([this] { return peer.called(); }));
        peer.accept();
        advance(0.5f);
        return news();
    }
    /// Cuts the line. The client can't connect again before peer.listen().
    void breakLine()
    {
        peer.refuse();
        peer.hangUp();
        advance(0.3f);
    }
    void hear(int command, const json& data)
    {
        peer.say(command, data);
        advance(0.5f);
    }
    enum { kWaits, kRuns };
    void hearRoom(int state)
    {
        hear(2, json::parse("[5,55,4,1,500," + std::to_string(state) +
                            R"(,4,[2],0,0,[[7001,"me",1,1,"",[],[],[],0,[],1,0,0,0,42]]])"));
    }
    /// What the server has received since the last call, except heartbeats.
    Lines news()
    {
        Lines lines = peer.heard();
        lines.erase(std::remove(lines.begin(), lines.end(), "100 {}"), lines.end());
        return lines;
    }
    json placeAt(int gameId, int room) const
    {
        return {{"code", 200},
                {"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}, {"game_id", gameId}}},
                {"room", {{"room_id", room}, {"game_id", gameId}, {"hid", int(ludo::PrivateRoom)}}}};
    }
    /// Lets time pass slowly enough for real connections.
    void live(double seconds)
    {
        for (const double end = stage.time() + seconds; stage.time() < end;
             std::this_thread::sleep_for(std::chrono::milliseconds(1)))
            advance(1 / 30.0f);
    }
    /// Ends the program in a hall, and starts it again. The login names no match.
    void startAgain()
    {
        advance(1);
        Preferences::save();
        app->seats = nullptr;
        Preferences::load();
        app->seats = std::make_unique<Seats>();
        app->userData = std::make_unique<UserData>(7001, 42, "another session");
        peer.listen();
        app->seats->resume({});
    }
    /// The player waits no longer for the answer to a join, which then gives them a seat all the same.
    void cancelJoin()
    {
        constexpr float kPatience = 8;
        live(1); // the hall's own requests are answered first
        HttpServer::Answer late = answerOf({{"responseData", placeAt(GAME_LUDO_ID, 55)}});
        late.delay = 0.3;
        server.answer(kPath, {late, answerOf({{"responseData", {{"code", 200}}}})});
        HttpRpcCode::rpcJoinPrivateRoom(55);
        advance(kPatience - 0.5f);
        stage.keyReleased(Key::Back);
        EXPECT_TRUE(Wait::shown()) << "the answer may come any moment";
        advance(1);
        stage.keyReleased(Key::Back);
        advance(0.1f);
        EXPECT_FALSE(Wait::shown());
        EXPECT_FALSE(HttpRequest::isJoining()) << "the player may tap another room";
        EXPECT_EQ(meet(), Lines{kBack});
        hear(1, {0});
    }
    static bool isInMatch() { return AppBase::getRunningScene()->isMatch(); }

    static constexpr const char* kBack = "1 [\"session\",55,7001,42,0.0,0.0]";
    GamePeer peer;
};

TEST_F(SeatsTest, NoFarewellGoesOutBeforeTheServerHasToldHowFarTheMatchIs)
{
    for (const int state : {kWaits, kRuns}) {
        sitDown();
        breakLine();
        app->enterHall();
        peer.listen();
        EXPECT_EQ(meet(), Lines{kBack});
        hear(1, {0});
        EXPECT_EQ(news(), Lines());
        hearRoom(state);
        if (state == kWaits) {
            EXPECT_EQ(news(), Lines{"41 {}"});
            hear(42, {7001, 0});
            advance(5);
            EXPECT_FALSE(peer.called()) << "the player is out";
        } else {
            EXPECT_EQ(meet(), Lines{"1 [\"session\",55,7001,42,0]"})
                << "the stake is paid, and the player is led there";
            hear(1, {0});
            EXPECT_TRUE(isInMatch());
        }
    }
}

TEST_F(SeatsTest, AFarewellThatNobodyAnswersIsSaidOnceOnEachConnection)
{
    sitDown();
    app->seats->leave(*app->gameUser);
    app->enterHall();
    advance(1);
    EXPECT_EQ(news(), Lines{"41 {}"});
    advance(3);
    EXPECT_EQ(meet(), Lines{kBack}) << "the server has not even answered whether it hears";
    hear(1, {0});
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines{"41 {}"});
    hear(100, json::object());
    advance(9);
    EXPECT_EQ(news(), Lines());
    EXPECT_FALSE(peer.called()) << "it has heard what came behind the farewell";
}

TEST_F(SeatsTest, WhoComesBackNoLongerWantsToLeave)
{
    sitDown();
    breakLine();
    app->enterHall();
    peer.listen();
    EXPECT_EQ(meet(), Lines{kBack});
    sitDown();
    advance(5);
    EXPECT_EQ(news(), Lines());
    EXPECT_FALSE(peer.called());
}

/// The running match can't be reached. The player would give it up by joining another one, so the client asks first.
TEST_F(SeatsTest, WhoseMatchRunsIsAskedBeforeSittingDownElsewhere)
{
    const auto play = [] { HttpRpcCode::rpcJoinRoom(ludo::TwoPlayers, 100, 1, false); };
    const auto hasAsked = [this] {
        const size_t count = server.requests().size();
        for (size_t i = 0; i < count; ++i)
            if (sent(i)["protocolNo"] == ACT_GET_PLAYER_BASE_CODE)
                return true;
        return false;
    };
    sitDown();
    hearRoom(kRuns);
    play();
    advance(1);
    EXPECT_FALSE(hasAsked()) << "a join that was on its way when the player was led back";
    breakLine();
    app->enterHall();
    advance(1);
    for (const char* button : {"btn_cancel", "btn_sure"}) {
        play();
        advance(1);
        EXPECT_FALSE(hasAsked());
        EXPECT_NE(messages().front().find("You will lose your entry fee"), std::string::npos);
        ASSERT_TRUE(stage.scene()->find(button));
        tap(stage.scene()->find(button));
        advance(1);
    }
    EXPECT_TRUE(wait(hasAsked));
    peer.listen();
    EXPECT_EQ(meet(), Lines{kBack});
    hear(1, {0});
    hearRoom(kRuns);
    EXPECT_EQ(news(), Lines{"41 {}"}) << "the player has agreed to leave";
}

/// The client tries to reach the match's game server again and again. It can't rely on the web server to name the
/// match, since the replies leave out tournaments.
TEST_F(SeatsTest, AMatchIsCalledOftenUntilItAnswers)
{
    sitDown();
    hearRoom(kRuns);
    breakLine();
    app->enterHall();
    live(40);
    peer.listen();
    live(2.5);
    EXPECT_TRUE(peer.called());
}

/// On a new network, the client tries again at short intervals, since the first attempts often fail.
TEST_F(SeatsTest, WithANewNetworkAServerIsCalledOftenAgain)
{
    sitDown();
    breakLine();
    app->enterHall();
    live(100);
    app->seats->goOn(true);
    live(5);
    peer.listen();
    live(4);
    EXPECT_TRUE(peer.called());
}

/// The player can soon sit down elsewhere, even if the old table's server can't be reached or doesn't answer the
/// farewell. Once that server has read the farewell, the client must not connect to it again: that would only give the
/// player the seat back.
TEST_F(SeatsTest, WhoSitsDownElsewhereWaitsForNoAnswerThatCannotCome)
{
    const auto joinAndWait = [this] {
        const size_t before = server.requests().size();
        HttpRpcCode::rpcJoinRoom(ludo::TwoPlayers, 100, 1, false);
        live(3);
        EXPECT_GT(server.requests().size(), before);
    };
    sitDown();
    app->seats->leave(*app->gameUser);
    app->enterHall();
    advance(0.5f);
    EXPECT_EQ(news(), Lines{"41 {}"});
    hear(100, json::object());
    joinAndWait();
    EXPECT_FALSE(peer.called());

    sitDown();
    breakLine();
    app->enterHall();
    joinAndWait();
}

/// The login's reply names the old match, since the server has not received the farewell yet. The client connects to
/// that match only to say farewell.
TEST_F(SeatsTest, WhoHasGivenUpAMatchAndOpensTheDrawingGameIsNotLedBack)
{
    sitDown();
    hearRoom(kRuns);
    breakLine();
    app->seats->leave(*app->gameUser, Seat::GiveUp);
    app->enterHall();
    advance(0.5f);
    json reply = placeAt(GAME_LUDO_ID, 55);
    reply["player"] = {{"playerId", 7001}};
    const LoginReply login(reply, Call{GAME_GUESS_ID});
    peer.listen();
    login.follow(login.route());
    meet();
    hear(1, {0});
    hearRoom(kRuns);
    EXPECT_EQ(news(), Lines{"41 {}"});
    EXPECT_FALSE(isInMatch());
}

TEST_F(SeatsTest, WhoIsOutDoesNotLogInAgainWhenTheServerHangsUp)
{
    sitDown();
    hearRoom(kRuns);
    peer.say(42, {7001, 0});
    peer.hangUp();
    EXPECT_EQ(meet(), Lines());
    EXPECT_FALSE(isInMatch());
}

TEST_F(SeatsTest, AWishOutlivesTheProgram)
{
    sitDown();
    breakLine();
    app->enterHall();
    startAgain();
    EXPECT_EQ(meet(), Lines{"1 [\"another session\",55,7001,42,0.0,0.0]"});
    hear(1, {0});
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines{"41 {}"});
}

TEST_F(SeatsTest, OnlyAMatchThatThePlayerWantedToKeepIsMissed)
{
    const auto messagesAfterAStart = [this](int state, Seat::Wish wish) {
        logIn();
        sitDown();
        hearRoom(state);
        breakLine();
        app->seats->leave(*app->gameUser, wish);
        app->enterHall();
        startAgain();
        meet();
        hear(1, {9});
        return messages();
    };
    EXPECT_EQ(messagesAfterAStart(kWaits, Seat::Leave), Lines());
    EXPECT_EQ(messagesAfterAStart(kRuns, Seat::GiveUp), Lines());
    EXPECT_EQ(messagesAfterAStart(kRuns, Seat::Stay), Lines{clientTexts.get("MATCH_END_MISSED")});
}

TEST_F(SeatsTest, ASeatThatAnEarlierVersionHasSavedIsStillLeft)
{
    Preferences::setText("seats", R"([{"player":7001,"game":)" + std::to_string(GAME_LUDO_ID) +
                                      R"(,"login":1,"number":55,"hid":4,"url":"127.0.0.1","port":)" +
                                      std::to_string(peer.port()) + R"(,"wish":0}])");
    app->seats = std::make_unique<Seats>();
    app->seats->resume({});
    EXPECT_EQ(meet(), Lines{kBack});
    hear(1, {9});
    EXPECT_EQ(messages(), Lines());
}

/// The client says no farewell while a spy game runs, and the server may forget the player without a message. So the
/// client logs in to the game server again from time to time, to see whether the seat is gone.
TEST_F(SeatsTest, WhoHasGivenUpHearsInTheEndWhatItHasCost)
{
    const Seat::Place place{7001, GAME_SPY_ID, {1, 5}, 20, "127.0.0.1", peer.port(), Seat::GiveUp};
    Preferences::setText("seats", json{place.write()}.dump());
    app->seats = std::make_unique<Seats>();
    app->seats->resume({});
    const Lines back = meet();
    ASSERT_EQ(back.size(), 1u);
    hear(1, {0});
    hear(2, json::parse(R"([5,5,20,200,1,0,0,0,0,7001,[[7001,42,"me",1,"",1,1,0,0,0,0,0,0]],[]])"));
    const auto live = [this](int seconds) {
        for (int i = 0; i < seconds; i += 2, advance(1.5f))
            hear(100, json::object());
    };
    live(54);
    EXPECT_FALSE(peer.called()) << "the game goes on";
    live(6);
    EXPECT_EQ(meet(), back);
    const size_t before = server.requests().size();
    hear(1, {9});
    ASSERT_TRUE(wait([&] { return server.requests().size() > before; }));
    EXPECT_EQ(sent(before)["protocolNo"], ACT_UPDATE_PLAYER_BASE_CODE);
}

/// The player logs in again during a match, though the session has not ended. The client returns to the match once the
/// login is over, even if it has failed.
TEST_F(SeatsTest, OnlyALoginUnderWayKeepsThePlayerFromTheirMatch)
{
    Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
    sitDown();
    hearRoom(kRuns);
    HttpServer::Answer lost;
    lost.delay = 0.3;
    lost.cutAfter = 0;
    server.answer(kPath, {lost});
    app->enterLoginScene();
    live(3);
    EXPECT_TRUE(messages().empty());
    EXPECT_FALSE(peer.called()) << "a connected line would count as giving the match up";
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    EXPECT_EQ(meet(), Lines{kBack});
    Host::set(nullptr);
}

/// The player has given up a spy game. The client says farewell as soon as the game is over, since the next one would
/// take the stake again.
TEST_F(SeatsTest, WhoHasGivenUpASpyGameIsOutBeforeTheNextOne)
{
    const Seat::Place place{7001, GAME_SPY_ID, {1, 5}, 20, "127.0.0.1", peer.port(), Seat::GiveUp};
    Preferences::setText("seats", json{place.write()}.dump());
    app->seats = std::make_unique<Seats>();
    app->seats->resume({});
    meet();
    hear(1, {0});
    for (const int state : {1, 0}) {
        EXPECT_EQ(news(), Lines());
        hear(2, json::parse("[5,5,20,200," + std::to_string(state) +
                            R"(,0,0,0,0,7001,[[7001,42,"me",1,"",1,1,0,0,0,0,0,0]],[]])"));
    }
    EXPECT_EQ(news(), Lines{"41 {}"});
}

TEST_F(SeatsTest, SomebodyElsesMatchNeitherLeadsNorAsksThePlayer)
{
    const auto logIn = [](long long playerId) {
        app->userData = std::make_unique<UserData>(playerId, 42, "session of " + std::to_string(playerId));
        app->userData->gameId = GAME_LUDO_ID;
        app->userData->refuseGuide();
        app->seats->resume({});
        app->enterHall();
    };
    sitDown();
    hearRoom(kRuns);
    logIn(7002);
    advance(3);
    EXPECT_FALSE(peer.called() || isInMatch());
    HttpRpcCode::rpcJoinRoom(ludo::TwoPlayers, 100, 1, false);
    advance(1);
    EXPECT_FALSE(stage.scene()->find("btn_cancel"));
    logIn(7001);
    EXPECT_EQ(meet(), Lines{R"(1 ["session of 7001",55,7001,42,0.0,0.0])"});
    hear(1, {0});
    hearRoom(kRuns);
    meet();
    hear(1, {0});
    EXPECT_TRUE(isInMatch());
}

TEST_F(SeatsTest, SomebodyElsesFarewellIsStillSaid)
{
    sitDown();
    breakLine();
    app->seats->leave(*app->gameUser);
    app->userData = std::make_unique<UserData>(7002, 43, "another session");
    app->userData->gameId = GAME_LUDO_ID;
    app->seats->resume({});
    app->enterHall();
    peer.listen();
    EXPECT_EQ(meet(), Lines{kBack});
    hear(1, {0});
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines{"41 {}"});
}

TEST_F(SeatsTest, AMatchThatTheClientDoesNotHaveIsNone)
{
    const json server{{"url", "127.0.0.1"}, {"port", peer.port()}, {"game_id", 99}};
    for (const json& reply :
         {json{{"code", 200}, {"gameServer", server}, {"room", {{"room_id", 5}, {"game_id", 99}}}},
          json{{"code", 200}, {"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}}}}, json{{"code", 500}}}) {
        int told = 0;
        answer({reply});
        for (int asker = 0; asker < 2; ++asker)
            app->seats->findMatch([&] { ++told; });
        EXPECT_TRUE(wait([&] { return told == 2; })) << reply;
        EXPECT_FALSE(peer.called());
    }
}

/// For a moment, the web server still names the room that the player has just left, and a team as if it were a room.
/// Its answer may take longer than that moment.
TEST_F(SeatsTest, NobodyIsLedBackToWhatHasJustLetThemGo)
{
    for (const auto& [isTeam, seconds] : {std::pair(false, 0), {true, 0}, {false, 6}}) {
        sitDown();
        if (isTeam)
            dynamic_cast<ludo::GameUser&>(*app->gameUser).teamId = 55;
        app->seats->leave(*app->gameUser);
        isTeam ? hear(104, json::object()) : hear(42, {7001, 0});
        app->enterHall();
        advance(0.5f);
        HttpServer::Answer found = answerOf({{"responseData", placeAt(GAME_LUDO_ID, 55)}});
        found.delay = seconds ? 0.1 : 0;
        server.answer(kPath, {found});
        app->seats->goOn(false);
        stage.advance(float(seconds));
        for (int frame = 0; frame < 60; ++frame, std::this_thread::sleep_for(std::chrono::milliseconds(3)))
            advance(1 / 30.0f);
        EXPECT_FALSE(peer.called()) << isTeam << seconds;
    }
}

/// The answer to a join is lost, and its match has begun. The first search still names the room that the player has
/// left.
TEST_F(SeatsTest, ATapWaitsForTheSearchThatFindsTheSeat)
{
    constexpr int kLeft = 55, kSeat = 77;
    sitDown(kLeft);
    app->seats->leave(*app->gameUser);
    hear(42, {7001, 0});
    app->enterHall();
    advance(0.5f);
    HttpServer::Answer first = answerOf({{"responseData", placeAt(GAME_LUDO_ID, kLeft)}}),
                       second = answerOf({{"responseData", placeAt(GAME_LUDO_ID, kSeat)}});
    first.delay = 0.05;
    second.delay = 0.15;
    const size_t before = server.requests().size();
    server.answer(kPath, {first, second});
    app->seats->findLostSeat();
    ASSERT_TRUE(wait([&] { return server.requests().size() > before; }));
    long long room = 0;
    app->seats->settle([&] { room = app->gameUser->room_id; });
    for (int step = 0; step < 300 && !room; ++step)
        live(0.1);
    EXPECT_EQ(room, kSeat) << "another join would cost the stake";
}

/// The team's server refuses the player, since the match has begun, which has the team's number.
TEST_F(SeatsTest, WhoWantsToLeaveATeamIsLedToItsMatchAtOnce)
{
    sitDown();
    dynamic_cast<ludo::GameUser&>(*app->gameUser).teamId = 55;
    breakLine();
    answer({placeAt(GAME_LUDO_ID, 55)});
    app->enterHall();
    peer.listen();
    EXPECT_EQ(meet().at(0).rfind("101 ", 0), 0u);
    hear(102, {1});
    live(2);
    ASSERT_TRUE(peer.called());
    EXPECT_EQ(meet(), Lines{"1 [\"session\",55,7001,42,0]"});
}

/// The player has left the team and changed their mind. Its match begins while their line is lost.
TEST_F(SeatsTest, WhoHasComeBackToTheirTeamIsLedToItsMatch)
{
    GameEntryArgs team;
    team.url = "127.0.0.1";
    team.port = peer.port();
    team.teamId = 55;
    const auto join = [&] {
        ludo::TeamLobby::comeBack(team);
        EXPECT_EQ(meet(), Lines{"101 [55,7001]"});
        hear(102, {0});
    };
    join();
    ludo::TeamLobby::leave();
    hear(104, {0});
    live(6);
    join();
    breakLine();
    answer({placeAt(GAME_LUDO_ID, 55)});
    peer.listen();
    EXPECT_EQ(meet().at(0), "101 [55,7001]");
    hear(102, {1});
    live(2);
    ASSERT_TRUE(peer.called());
    EXPECT_EQ(meet(), Lines{"1 [\"session\",55,7001,42,0]"});
}

/// The answer to CREATE is lost, and the web server names the new team as if it were a room.
TEST_F(SeatsTest, WhoIsLedToAWaitingTeamDoesNotLeaveItOnTheWay)
{
    answer({placeAt(GAME_LUDO_ID, 55)});
    app->seats->findMatch();
    EXPECT_EQ(meet(), Lines{"1 [\"session\",55,7001,42,0]"});
    hear(1, {0});
    hear(102, {0});
    EXPECT_EQ(meet(), Lines{"101 [55,7001]"});
    hear(102, {0});
    live(3);
    EXPECT_FALSE(peer.called() || isInMatch());
    EXPECT_EQ(news(), Lines());
    EXPECT_TRUE(stage.scene()->find("img_in_team"));
}

/// The web server names a table only once its match has begun.
TEST_F(SeatsTest, WhoseJoinHasNoAnswerIsLedToTheMatchThatBeginsLater)
{
    server.stop();
    HttpRpcCode::rpcJoinPrivateRoom(55);
    live(1);
    server.start();
    live(9);
    EXPECT_FALSE(peer.called());
    app->seats->resume({}); // the player has opened another game
    answer({placeAt(GAME_LUDO_ID, 55)});
    ASSERT_TRUE(wait([this] { return peer.called(); }));
    EXPECT_EQ(meet(), Lines{"1 [\"session\",55,7001,42,0]"});
}

TEST_F(SeatsTest, WhoCancelsAJoinIsOut)
{
    cancelJoin();
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines{"41 {}"});
    hear(42, {7001, 0});
    advance(1);
    EXPECT_FALSE(isInMatch());
}

TEST_F(SeatsTest, WhoCancelsAJoinTooLateIsLedToTheMatch)
{
    cancelJoin();
    hearRoom(kRuns);
    EXPECT_EQ(news(), Lines()) << "leaving would cost the stake";
    EXPECT_TRUE(wait([this] { return peer.called(); }));
}

/// The server may have seated the player before they log in anew, for another game.
TEST_F(SeatsTest, ALoginDoesNotLeadToTheRoomWhoseJoinWasCancelled)
{
    answer({{{"code", 200}}});
    app->seats->cancelJoin();
    json reply = placeAt(GAME_LUDO_ID, 55);
    reply["player"] = {{"playerId", 7001}};
    const LoginReply login(reply, Call{GAME_BALOOT_ID});
    login.follow(login.route());
    EXPECT_EQ(meet(), Lines{kBack});
    hear(1, {0});
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines{"41 {}"});
    EXPECT_FALSE(isInMatch());
}

/// The next room may cost far less.
TEST_F(SeatsTest, WhoTapsAnotherRoomIsNotLedToTheOneWhoseJoinTheyCancelled)
{
    cancelJoin();
    hearRoom(kWaits);
    hear(42, {7001, 0});
    live(11); // the client looks for the seat again
    answer({placeAt(GAME_LUDO_ID, 55), {{"code", 200}}});
    HttpRpcCode::rpcJoinPrivateRoom(56);
    ASSERT_TRUE(wait([this] { return peer.called(); }));
    peer.accept();
    advance(0.1f);
    peer.say(1, {0});
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines({kBack, "41 {}"}));
    EXPECT_FALSE(isInMatch());
}

/// The answer to a cancelled join comes while the player waits to be let into another room.
TEST_F(SeatsTest, WhoIsLetIntoAnotherRoomLeavesTheOneWhoseJoinTheyCancelled)
{
    live(1);
    HttpServer::Answer late = answerOf({{"responseData", placeAt(GAME_LUDO_ID, 55)}});
    late.delay = 0.2;
    HttpServer::Answer next = answerOf({{"responseData", {{"code", 500}, {"msg", "Full"}}}});
    next.delay = 0.3;
    const HttpServer::Answer none = answerOf({{"responseData", {{"code", 200}}}});
    server.answer(kPath, {late, none, none, next, none});
    HttpRpcCode::rpcJoinPrivateRoom(55);
    ASSERT_TRUE(wait([this] { return server.requests().size() > 0; }));
    advance(9);
    stage.keyReleased(Key::Back);
    live(0.2);
    HttpRpcCode::rpcJoinPrivateRoom(56);
    ASSERT_TRUE(wait([this] { return peer.called(); }));
    EXPECT_EQ(meet(), Lines{kBack});
    hear(1, {0});
    hearRoom(kWaits);
    EXPECT_EQ(news(), Lines{"41 {}"});
}

TEST_F(SeatsTest, AJoinMayNameARunningMatchOfAnotherGame)
{
    answer({placeAt(GAME_SPY_ID, 5)});
    HttpRpcCode::rpcJoinPrivateRoom(77);
    EXPECT_EQ(meet().at(0).rfind("1 [\"session\",5,", 0), 0u);
}

/// The player is called to another game, but the login leads back to a match first.
TEST_F(SeatsTest, ACallOutlivesAMatchThatIsOverOnReturn)
{
    Call::current.gameId = app->userData->gameId = GAME_SPY_ID;
    Call::current.isPostponed = true;
    GameEntryArgs args;
    args.isLogin = true;
    enterNamedRoom({{"gameServer", {{"url", "127.0.0.1"}, {"port", peer.port()}, {"game_id", GAME_LUDO_ID}}},
                    {"room", {{"room_id", 55}, {"hid", int(ludo::FourPlayers)}}}},
                   Game::HallGame, args);
    meet();
    hear(1, {9});
    advance(1);
    ASSERT_TRUE(stage.scene()->find("btn_sure")) << "a message says that the table is closed";
    tap(stage.scene()->find("btn_sure"));
    EXPECT_TRUE(wait([] { return dynamic_cast<spy::SpyHallScene*>(AppBase::getRunningScene()); }));
}

/// The player logs in to another game, and the reply doesn't name their tournament.
TEST_F(SeatsTest, ATournamentThatRunsIsNotForgottenInAnotherGame)
{
    constexpr int kTournamentLogin = 110;
    const Seat::Place place{7001, GAME_BALOOT_ID, {kTournamentLogin, 77}, 26, "127.0.0.1", peer.port()};
    Preferences::setText("seats", json{place.write()}.dump());
    app->seats = std::make_unique<Seats>();
    app->seats->resume({});
    EXPECT_EQ(meet(), Lines{"110 [77,7001]"});
    hear(kTournamentLogin, {0});
    EXPECT_EQ(meet(), Lines{"110 [77,7001]"}) << "the player is led there";
}

} // namespace
