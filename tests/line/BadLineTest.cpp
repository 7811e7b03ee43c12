#include "app/utils/network/DirectLine.h"
#include "support/ConnectionTest.h"

#include <random>

namespace {

/// The server of a match in which two players take turns. Its line breaks every few seconds: between or within
/// messages, or before the server has read what the player said.
class BadServer {
public:
    void play(double now)
    {
        if (!online_ && now >= backAt_) {
            peer_.listen();
            online_ = true;
        }
        if (online_ && peer_.called()) {
            peer_.accept();
            connected_ = true;
            breakAt_ = now + seconds(0, 8);
        }
        if (connected_ && now >= breakAt_)
            return breakLine(now);
        if (connected_)
            for (const TcpFrame& message : peer_.messages())
                answer(message, now);
        if (moves % 2 && now >= opponentMovesAt_)
            move(now);
    }

    int port() const { return peer_.port(); }

    int moves = 0;
    int refused = 0;
    int breaks = 0;

private:
    double seconds(double least, double most) { return std::uniform_real_distribution<double>(least, most)(chance_); }

    void answer(const TcpFrame& message, double now)
    {
        if (message.command == TcpFrame::Batch) {
            for (const TcpFrame& each : TcpFrame::unpackBatch(message.data))
                answer(each, now);
        } else if (message.command == TcpFrame::Login) {
            isHere_ = true;
            say(TcpFrame::Login, {0});
            say(2, {moves});
        } else if (message.command == 5) {
            if (toInteger(message.data, 0) == moves + 1)
                move(now);
            else
                ++refused;
        }
    }
    void move(double now)
    {
        ++moves;
        opponentMovesAt_ = now + seconds(0.1, 2);
        say(6, {moves});
    }
    void say(int command, const json& data)
    {
        if (isHere_)
            peer_.write(TcpFrame{command, data}.pack());
    }
    void breakLine(double now)
    {
        const std::string frame = TcpFrame{6, {0}}.pack();
        peer_.write(frame.substr(0, size_t(seconds(0, double(frame.size()) - 1))));
        peer_.hangUp();
        connected_ = isHere_ = false;
        ++breaks;
        if (seconds(0, 1) < 0.1) {
            peer_.refuse();
            online_ = false;
            backAt_ = now + seconds(0, 20);
        }
    }

    GamePeer peer_;
    std::mt19937 chance_{1};
    bool online_ = true, connected_ = false, isHere_ = false;
    double breakAt_ = 0, backAt_ = 0, opponentMovesAt_ = 0;
};

class BadLineTest : public ConnectionTest {
protected:
    void play(std::shared_ptr<RoomLine> line)
    {
        enterRoom(line);
        line->onConnected([&] { line->send(1, {"session"}); });
        line->connect("127.0.0.1", server.port());
        int moves = -1;
        const auto see = [&](int now) {
            moves = now;
            if (moves % 2 == 0)
                line->send(5, {moves + 1});
        };
        room->registerDataCallback(2, [&](const json& data) { see(int(toInteger(data, 0))); });
        room->registerDataCallback(6, [&](const json& data) {
            EXPECT_EQ(toInteger(data, 0), moves + 1) << "a move was lost or came twice";
            see(int(toInteger(data, 0)));
        });
        while (stage.time() < 3600) {
            stage.advance(0.1f);
            server.play(stage.time());
        }
        EXPECT_GT(server.breaks, 300);
        EXPECT_GT(server.moves, 500);
        EXPECT_EQ(server.refused, 0) << "the player made a move twice";
        for (int i = 0; i < 300 && moves != server.moves; ++i)
            stage.advance(0.1f);
        EXPECT_EQ(moves, server.moves);
    }

    BadServer server;
};

TEST_F(BadLineTest, NothingIsLostOverAPacedLine)
{
    play(std::make_shared<PacedLine>());
}

TEST_F(BadLineTest, NothingIsLostOverADirectLine)
{
    play(std::make_shared<DirectLine>(DirectLine::Pulse{25, 65}));
}

} // namespace
