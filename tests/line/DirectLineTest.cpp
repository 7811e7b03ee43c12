#include "app/utils/network/DirectLine.h"
#include "engine/base/Random.h"
#include "support/ConnectionTest.h"

namespace {

using Lines = std::vector<std::string>;

class DirectLineTest : public ConnectionTest {
protected:
    DirectLineTest()
    {
        enterRoom(std::make_shared<DirectLine>(DirectLine::Pulse{25, 65}));
        line().onConnected([this] { line().send(1, {"session"}); });
    }

    RoomLine& line() { return *room->line; }
    void logIn()
    {
        line().connect("127.0.0.1", peer.port());
        meet();
        ASSERT_EQ(peer.heard(1), kLogin);
    }
};

TEST_F(DirectLineTest, SendsAtOnceOrTogether)
{
    logIn();
    line().send(5, {0});
    line().send(5, {3});
    line().send(7, "now", RoomLine::Drop, RoomLine::AtOnce);
    line().send(9, json::object());
    EXPECT_EQ(peer.heard(2), (Lines{"55 [[5,[0]],[5,[3]]]", "7 \"now\""})) << "in the order of sending";
    advance(0.25f);
    EXPECT_EQ(peer.heard(1), Lines{"55 [[9,{}]]"});
    advance(1);
    EXPECT_EQ(peer.heard(), Lines{});
}

TEST_F(DirectLineTest, TellsWhenTheServerHasHeardAllThatWasSaidBefore)
{
    enterRoom(std::make_shared<DirectLine>(DirectLine::Pulse{25, 65, 1}));
    line().onConnected([this] { line().send(1, {"session"}); });
    logIn();
    line().hold(); // holds back messages for the room, but answers to heartbeats still count
    const int first = line().beat(RoomLine::AtOnce);
    line().send(41, json::object(), RoomLine::Drop, RoomLine::AtOnce);
    const int second = line().beat(RoomLine::AtOnce);
    EXPECT_EQ(peer.heard(3), (Lines{"100 1", "41 {}", "100 1"})) << "as this game's server knows it";
    peer.say(100, json::object());
    advance(0.1f);
    EXPECT_TRUE(line().isAnswered(first));
    EXPECT_FALSE(line().isAnswered(second));
}

TEST_F(DirectLineTest, SplitsABatchThatIsTooLarge)
{
    logIn();
    std::string noise;
    for (int i = 0; i < 25000; ++i)
        noise += char(Random::whole('0', 'z'));
    for (int i = 0; i < 5; ++i)
        line().send(5, noise);
    advance(0.25f);
    Lines sizes;
    for (const TcpFrame& batch : peer.messages())
        sizes.push_back(std::to_string(TcpFrame::unpackBatch(batch.data).size()));
    EXPECT_EQ(sizes, (Lines{"2", "2", "1"}));
}

TEST_F(DirectLineTest, TheRoomHearsEverythingAtOnceUnlessItWaitsForItsScene)
{
    logIn();
    peer.say(2, {1});
    peer.say(55, json::parse("[[4,[1]],[6,null]]"));
    advance(0.1f);
    EXPECT_EQ(news(), (Lines{"2 [1]", "4 [1]", "6 null"}));
    line().hold({1, 2});
    peer.say(55, json::parse("[[4,[2]],[2,[2]],[6,[2]]]"));
    advance(1);
    EXPECT_EQ(news(), Lines{"2 [2]"});
    line().release();
    advance(0.2f);
    EXPECT_EQ(news(), (Lines{"4 [2]", "6 [2]"}));
}

TEST_F(DirectLineTest, ComesBackWithTheLoginAndWhatIsStillMeant)
{
    logIn();
    for (const std::string& part : {std::string(), std::string(2, '\0'), TcpFrame{6, {1}}.pack().substr(0, 15)}) {
        peer.write(part);
        line().send(5, "a die to hold");
        line().send(35, "a gift", RoomLine::Keep);
        peer.hangUp();
        advance(0.1f);
        EXPECT_FALSE(line().isConnected());
        EXPECT_TRUE(noticed());
        line().send(5, "another die");
        line().send(41, "leave", RoomLine::Keep, RoomLine::AtOnce);
        advance(4.5f);
        EXPECT_FALSE(peer.called());
        meet();
        advance(0.2f);
        EXPECT_EQ(peer.heard(2), (Lines{kLogin[0], "55 [[35,\"a gift\"],[41,\"leave\"]]"}));
        peer.say(6, {2});
        advance(0.1f);
        EXPECT_EQ(news(), Lines{"6 [2]"});
        EXPECT_FALSE(noticed());
    }
}

TEST_F(DirectLineTest, ALoginCanGoTogetherWithWhatFollowsIt)
{
    logIn();
    peer.hangUp();
    advance(0.1f);
    line().onConnected([this] { line().send(1, {"back"}, RoomLine::Drop, RoomLine::Together); });
    line().send(35, "a gift", RoomLine::Keep);
    advance(5);
    meet();
    advance(0.2f);
    EXPECT_EQ(peer.heard(1), Lines{"55 [[1,[\"back\"]],[35,\"a gift\"]]"});
}

TEST_F(DirectLineTest, SilenceIsADeadLine)
{
    logIn();
    greet();
    const auto beatsIn = [&](float seconds) {
        advance(seconds);
        return peer.heard().size();
    };
    EXPECT_EQ(beatsIn(40), 1u);
    peer.say(100, json::object());
    EXPECT_EQ(beatsIn(62), 3u);
    EXPECT_TRUE(line().isConnected()) << "60 s after the answer it has asked again";
    meet();
    EXPECT_EQ(peer.heard(1), kLogin);
}

TEST_F(DirectLineTest, StaysClosed)
{
    logIn();
    line().send(5, "never sent", RoomLine::Keep);
    line().close();
    advance(20);
    EXPECT_FALSE(peer.called());
    EXPECT_EQ(peer.heard(), Lines{});

    logIn();
    peer.hangUp();
    advance(1);
    line().close();
    EXPECT_FALSE(noticed());
    advance(20);
    EXPECT_FALSE(peer.called());
}

TEST_F(DirectLineTest, AMessageMayEndTheConnection)
{
    for (bool leave : {false, true}) {
        logIn();
        room->registerViewCallback(42, [&](const json&) {
            if (leave)
                room = app->gameUser = nullptr;
            else
                line().close();
        });
        peer.say(55, json::parse("[[42,1],[6,2]]"));
        peer.say(6, 3);
        advance(1);
        EXPECT_EQ(news(), Lines{"42 1"}) << "nobody is there for the rest";
    }
}

} // namespace
