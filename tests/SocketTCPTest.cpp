/*
 * Talks to a listening peer and checks what SocketTCP sends, what it passes on to the room and how
 * it behaves when the line breaks. send goes out at once, while sendData collects messages into a
 * batch. The connect callback sends the login on each new connection, so the tests expect that
 * before other traffic.
 */
#include "app/utils/network/SocketTCP.h"
#include "support/ConnectionTest.h"

namespace {

using Lines = std::vector<std::string>;

class SocketTCPTest : public ConnectionTest {
protected:
    SocketTCPTest()
    {
        socket->setConnect([this] { socket->send(1, {"session"}); });
    }

    void logIn()
    {
        socket->connect("127.0.0.1", peer.port());
        meet();
        ASSERT_EQ(peer.heard(1), Lines{"1 [\"session\"]"});
    }

    std::unique_ptr<SocketTCP> socket = std::make_unique<SocketTCP>();
};

TEST_F(SocketTCPTest, SendsAtOnceOrTogether)
{
    logIn();
    room->setReconnection(true);
    socket->send(2, json::array());
    EXPECT_TRUE(room->isReconnection);
    socket->sendData(5, {0});
    socket->sendData(5, {3});
    socket->send(7, "now");
    EXPECT_FALSE(room->isReconnection);
    socket->sendData(9, json::object());
    // The direct message overtakes the two that were put into the batch before it.
    EXPECT_EQ(peer.heard(2), (Lines{"2 []", "7 \"now\""}));
    advance(0.25f);
    // A batch is one message with code 55, holding pairs of code and content in the order of the
    // calls. It goes out once, so the peer hears nothing more afterwards.
    EXPECT_EQ(peer.heard(1), Lines{"55 [[5,[0]],[5,[3]],[9,{}]]"});
    advance(1);
    EXPECT_EQ(peer.heard(), Lines{});
}

TEST_F(SocketTCPTest, TheRoomHearsEverythingAtOnce)
{
    logIn();
    peer.say(2, {1});
    // The room gets the parts of a batch one by one, as if each had come alone.
    peer.say(55, json::parse("[[4,[1]],[6,null]]"));
    advance(0.1f);
    EXPECT_EQ(news(), (Lines{"2 [1]", "4 [1]", "6 null"}));
}

TEST_F(SocketTCPTest, ComesBackByItselfWithTheLoginFirst)
{
    logIn();
    // Some games put their login into the batch.
    socket->setConnect([this] { socket->sendData(1, {"session"}); });
    // What the peer still sends before it hangs up: nothing, two zero bytes, or the first 15 bytes
    // of a message. Such a rest must not mix with the data of the next connection.
    for (const std::string& part : {std::string(), std::string(2, '\0'), TcpFrame{6, {1}}.pack().substr(0, 15)}) {
        peer.write(part);
        // Belongs to the lost connection, and must not turn up in a later batch.
        socket->sendData(3, "a move that has not gone out");
        peer.hangUp();
        advance(0.1f);
        EXPECT_FALSE(socket->connected());
        EXPECT_TRUE(noticed());
        // Still waiting 4.6 seconds after the break, with the notice on show.
        advance(4.5f);
        EXPECT_FALSE(peer.called());
        meet();
        EXPECT_FALSE(noticed());

        peer.hangUp(); // again, and the login is still waiting
        advance(0.1f);
        socket->send(4, "nobody hears this");
        socket->sendData(5, "a gift that has just been paid");
        meet();
        advance(0.2f);
        // The login stands there once, although two connections asked for it, and before the gift
        // that was added while the line was down. What send was given without a connection is
        // gone.
        EXPECT_EQ(peer.heard(1), Lines{"55 [[1,[\"session\"]],[5,\"a gift that has just been paid\"]]"});
        peer.say(6, {2});
        advance(0.1f);
        EXPECT_EQ(news(), Lines{"6 [2]"});
    }
}

TEST_F(SocketTCPTest, StaysClosed)
{
    logIn();
    socket->sendData(5, "never sent");
    socket->socketClose();
    // Time enough for a reconnection or a batch, had the closing left one pending.
    advance(20);
    EXPECT_FALSE(peer.called());
    EXPECT_EQ(peer.heard(), Lines{});

    // While it tries to come back, too.
    logIn();
    peer.hangUp();
    advance(1);
    socket->socketClose();
    EXPECT_FALSE(noticed());
    advance(20);
    EXPECT_FALSE(peer.called());
}

TEST_F(SocketTCPTest, AMessageMayEndTheConnection)
{
    // Destroying comes last, because logIn needs the socket. The callback ends the connection
    // while its own batch is being handed out.
    for (bool destroy : {false, true}) {
        logIn();
        room->registerViewCallback(42, [&](const json&) { destroy ? socket.reset() : socket->socketClose(); });
        peer.say(55, json::parse("[[42,1],[6,2]]"));
        peer.say(6, 3);
        advance(1);
        EXPECT_EQ(news(), (Lines{"42 1", "6 2"})) << "the rest of the batch, but not what came after it";
    }
}

} // namespace
