#include "app/GameIds.h"
#include "app/product/baloot/model/GameUser.h"
#include "support/AppTest.h"
#include "support/GamePeer.h"

namespace baloot {

namespace {

class BalootEntryTest : public AppTest {
protected:
    BalootEntryTest()
    {
        Files::setRoots({"res", "build/assets"});
        Platform::gameId = GAME_BALOOT_ID;
        logIn();
        app->userData->gameId = GAME_BALOOT_ID;
        app->enterHall();
        createPlayerObj(GAME_BALOOT_ID)->room_id = 100;
        GameEntryArgs args;
        args.url = "127.0.0.1";
        args.port = peer.port();
        args.hid = 20;
        app->enterMatch(GAME_BALOOT_ID, args);
    }

    void connect(const std::vector<int>& seats)
    {
        wait([this] { return peer.called(); });
        peer.accept();
        advance(0.5f);
        json players = json::array();
        for (int seat : seats)
            players.push_back({41 + seat, 7000 + seat, "player", 1, 1, 900, 0, 0, seat, 0, "", "", 0, 0});
        peer.say(TcpFrame::Login, {0});
        peer.say(RoomInfo::command, {5, 100, 20, 0, 0, 2000, 0, 0, players});
        advance(1);
    }
    static bool isAtTable() { return AppBase::getRunningScene()->sceneName == "baloot/views/BalootGameScene"; }

    GamePeer peer;
};

TEST_F(BalootEntryTest, WhoHasLeftWhileTheLineWasLostIsNoLongerCounted)
{
    connect({1, 2, 3});
    peer.hangUp();
    connect({1, 3, 4});
    EXPECT_FALSE(isAtTable()) << "one is still missing";
    peer.hangUp();
    connect({1, 2, 3, 4});
    EXPECT_TRUE(isAtTable());
}

} // namespace

} // namespace baloot
