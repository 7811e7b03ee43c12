#include "app/utils/common/ScreenLog.h"
#include "app/utils/event/GameEvent.h"
#include "support/ConnectionTest.h"
#include "support/StandInHost.h"

namespace {

using Lines = std::vector<std::string>;

class PacedLineTest : public ConnectionTest {
protected:
    PacedLineTest()
    {
        line().onConnected([this] { line().send(1, {room->sessionId}); });
    }

    RoomLine& line() { return *room->line; }

    void connect()
    {
        line().connect("127.0.0.1", peer.port());
        meet();
    }
    void logIn()
    {
        connect();
        ASSERT_TRUE(wait([this] { return line().isConnected(); }));
        advance(0.2f);
        ASSERT_EQ(peer.heard(1), kLogin);
    }
    /// Lets `count` tenths of a second pass. Returns what the room has received in each.
    std::vector<Lines> steps(int count)
    {
        std::vector<Lines> all;
        for (; count; --count) {
            advance(0.1f);
            all.push_back(news());
        }
        return all;
    }
};

TEST_F(PacedLineTest, SendsOneMessageAtEverySecondStep)
{
    line().send(9, "before the connection");
    logIn();
    for (int command : {3, 5, 7})
        line().send(command, json::array());
    advance(0.01f);
    Lines sent;
    for (const Lines& expected : {Lines{"3 []"}, Lines{}, Lines{"5 []"}, Lines{}, Lines{"7 []"}, Lines{}}) {
        advance(0.1f);
        EXPECT_EQ(peer.heard(expected.size()), expected);
    }
}

TEST_F(PacedLineTest, HandsTheRoomOneMessageAtEachStep)
{
    logIn();
    peer.say(55, json::parse("[[2,{}],[4,[1,2]],7,[null,8],[6]]"));
    peer.say(100, 0);
    peer.say(55, "no batch");
    EXPECT_EQ(steps(6), (std::vector<Lines>{{"2 {}"}, {"4 [1,2]"}, {"6 null"}, {"100 0"}, {}, {}}));
}

TEST_F(PacedLineTest, TheGateLetsOnlyTheLoginThrough)
{
    line().hold();
    logIn();
    peer.say(2, "room");
    peer.say(11, "turn");
    peer.say(1, {0});
    EXPECT_EQ(steps(3), (std::vector<Lines>{{"1 [0]"}, {}, {}}));
    peer.say(4, "roll");
    line().release();
    EXPECT_EQ(steps(3), (std::vector<Lines>{{"2 \"room\""}, {"11 \"turn\""}, {"4 \"roll\""}}));
}

TEST_F(PacedLineTest, SilenceIsAskedAndThenTakenForADeadLine)
{
    logIn();
    greet();
    std::vector<int> beats;
    double roundTrip = -1;
    GameEvent::addEventListener("register_request_100", *stage.scene(),
                                [&](const Event& event) { roundTrip = event.get<double>("tick_time"); });
    const auto play = [&](int seconds) {
        for (int second = 0; second < seconds && !peer.called(); ++second) {
            advance(1);
            for (const std::string& line : peer.heard()) {
                EXPECT_EQ(line, "100 {}");
                beats.push_back(int(stage.time()));
            }
        }
    };
    play(40);
    EXPECT_EQ(beats.size(), 1u);
    EXPECT_NEAR(beats.at(0), 30, 2);

    peer.say(100, json::object()); // any message from the server shows that the line works
    advance(0.1f);
    EXPECT_GE(roundTrip, 0);
    EXPECT_LT(roundTrip, 30) << "in real time";
    EXPECT_EQ(news(), Lines{"100 {}"});
    play(30);
    EXPECT_TRUE(line().isConnected());
    play(10);
    EXPECT_TRUE(peer.called());
    EXPECT_EQ(beats.size(), 2u);
    meet();
    advance(0.3f);
    EXPECT_EQ(peer.heard(1), kLogin);
}

TEST_F(PacedLineTest, ComesBackWhereverTheLineBreaks)
{
    const std::string move = TcpFrame{6, {1, 2}}.pack();
    const std::vector<std::pair<const char*, std::function<void()>>> cuts{
        {"at once", [] {}},
        {"within the length", [&] { peer.write(move.substr(0, 3)); }},
        {"within a frame", [&] { peer.write(move.substr(0, 12)); }},
        {"between request and answer",
         [&] {
             line().send(3, json::array());
             advance(0.2f);
             EXPECT_EQ(peer.heard(1), Lines{"3 []"});
         }},
        {"before the request has gone out", [&] { line().send(3, json::array()); }},
        {"after nonsense", [&] { peer.write("GET / HTTP/1.1\r\n\r\n"); }},
    };
    logIn();
    for (const auto& [where, prepare] : cuts) {
        SCOPED_TRACE(where);
        prepare();
        peer.hangUp();
        ASSERT_TRUE(wait([] { return noticed(); }));
        EXPECT_FALSE(line().isConnected());
        line().send(9, "a roll");
        line().send(35, "a gift that has been paid for", RoomLine::Keep);
        meet();
        EXPECT_TRUE(noticed()) << "until the server has answered";
        line().send(15, {1});
        advance(0.7f);
        EXPECT_EQ(peer.heard(3), (Lines{"1 [\"session\"]", "35 \"a gift that has been paid for\"", "15 [1]"}))
            << "the login first, and nothing twice";
        EXPECT_EQ(news(), Lines{});
        peer.write(move);
        advance(0.1f);
        EXPECT_EQ(news(), Lines{"6 [1,2]"});
        EXPECT_FALSE(noticed());
    }
}

TEST_F(PacedLineTest, AServerThatTakesTheLineAndSaysNothingIsNoServer)
{
    logIn();
    advance(2);
    EXPECT_FALSE(noticed());
    advance(2);
    EXPECT_TRUE(noticed());
    meet();
    advance(4);
    EXPECT_TRUE(noticed());
    greet();
    EXPECT_FALSE(noticed());
    advance(20);
    EXPECT_FALSE(peer.called());
}

TEST_F(PacedLineTest, ComesBackToAServerThatWasAway)
{
    peer.refuse();
    line().connect("127.0.0.1", peer.port());
    advance(3.2f);
    EXPECT_TRUE(noticed());
    advance(60);
    peer.listen();
    meet();
    advance(0.3f);
    EXPECT_EQ(peer.heard(1), kLogin);
    greet();
    EXPECT_FALSE(noticed());
}

TEST_F(PacedLineTest, WhatHasArrivedIsHeardBeforeComingBack)
{
    logIn();
    room->registerViewCallback(12, [this](const json&) { line().close(); }); // matches close their line at the end
    json all = json::array();
    for (int i = 0; i < 100; ++i)
        all.push_back({6, i});
    all.push_back({12, "result"});
    peer.say(55, all);
    peer.hangUp();
    advance(0.3f);
    const Lines heard = news();
    ASSERT_EQ(heard.size(), 101u);
    EXPECT_EQ(heard.back(), "12 \"result\"");
    advance(10);
    EXPECT_FALSE(peer.called());
    EXPECT_FALSE(noticed());
}

TEST_F(PacedLineTest, AfterAStandstillItLogsInAnew)
{
    logIn();
    for (const char* message : {"the end of a match", "25 seconds for the next"})
        peer.say(6, message);
    stage.advance(20);
    EXPECT_EQ(news(), (Lines{"6 \"the end of a match\"", "6 \"25 seconds for the next\""}));
    meet();
    advance(0.5f);
    EXPECT_EQ(peer.heard(1), kLogin);
    EXPECT_FALSE(noticed());

    stage.advance(20);
    ASSERT_TRUE(wait([&] { return peer.called(); }));
    line().close();
    stage.advance(20);
    EXPECT_EQ(news(), Lines{});
}

TEST_F(PacedLineTest, PauseAndResync)
{
    logIn();
    peer.say(55, json::parse("[[6,1],[6,2],[6,3]]"));
    advance(0.1f);
    line().pause();
    advance(20);
    EXPECT_EQ(news(), Lines{"6 1"});
    EXPECT_FALSE(peer.called());
    line().send(3, json::array());
    line().reconnect();
    meet();
    advance(0.5f);
    EXPECT_EQ(peer.heard(1), kLogin);
    EXPECT_EQ(news(), Lines{}) << "what came before the pause is out of date";

    line().close();
    line().reconnect();
    advance(1);
    EXPECT_FALSE(peer.called());
}

/// An iPhone may need another address for the server on each network.
TEST_F(PacedLineTest, AnIphoneAsksForTheAddressBeforeEachConnection)
{
    StandInHost host(StandInHost::Ios);
    line().connect("127.0.0.1", peer.port());
    for (const bool answers : {true, true, false}) {
        EXPECT_EQ(host.lastCall.substr(0, 7), "getIPV6");
        host.lastCall.clear();
        EXPECT_FALSE(peer.called());
        if (answers)
            host.answer({{"isipv6", 0}});
        ASSERT_NO_FATAL_FAILURE(meet());
        ASSERT_TRUE(wait([this] { return line().isConnected(); }));
        peer.hangUp();
        ASSERT_TRUE(wait([&] { return !host.lastCall.empty(); }));
    }
}

TEST_F(PacedLineTest, TakingPartEndsTheReconnection)
{
    line().onConnected([this] { line().send(110, {5}); }); // the login to a tournament
    room->setReconnection(true);
    connect();
    advance(0.2f);
    EXPECT_EQ(peer.heard(1), Lines{"110 [5]"});
    EXPECT_TRUE(room->isReconnection);
    line().send(100, json::object());
    advance(0.2f);
    EXPECT_FALSE(room->isReconnection);

    peer.hangUp();
    wait([this] { return !line().isConnected(); });
    line().send(35, "a gift", RoomLine::Keep);
    room->setReconnection(true);
    meet();
    advance(0.5f);
    EXPECT_EQ(peer.heard(2), (Lines{"110 [5]", "35 \"a gift\""}));
    EXPECT_TRUE(room->isReconnection) << "the gift is older than the new line";
}

TEST_F(PacedLineTest, AServerThatNeverRestsCannotFillTheMemory)
{
    line().hold();
    logIn();
    const std::string frame = TcpFrame{2, std::string(900000, 'x')}.pack();
    for (int i = 0; i < 5; ++i)
        peer.write(frame);
    meet();
    line().release();
    advance(1);
    EXPECT_EQ(news(), Lines{});
}

TEST_F(PacedLineTest, TheLogShowsTheTrafficButNotTheSession)
{
    ScreenLog::isOn = true;
    logIn();
    line().send(3, {"roll"});
    peer.say(4, {6});
    advance(0.5f);
    ScreenLog::isOn = false;
    EXPECT_EQ(std::vector<std::string>(ScreenLog::lines.begin(), ScreenLog::lines.end()),
              (Lines{" [send : 1]->[\"...\"]", " [封包 receve : 4]->[6]", " [send : 3]->[\"roll\"]"}));
    ScreenLog::lines.clear();
}

} // namespace
