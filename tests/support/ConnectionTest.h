#pragma once

#include "app/GameIds.h"
#include "packages/mvc/Views.h"
#include "tests/support/AppTest.h"
#include "tests/support/GamePeer.h"

/// A player in a room. The test sends what the game server would send.
class ConnectionTest : public AppTest {
protected:
    using Lines = std::vector<std::string>;

    const Lines kLogin{"1 [\"session\"]"};

    ConnectionTest()
    {
        Platform::gameId = GAME_LUDO_ID;
        Views::replace("app.product.Match", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("match"); });
        app->enterScene("Match");
        advance(0);
        enterRoom();
    }

    void enterRoom(std::shared_ptr<RoomLine> line = std::make_shared<PacedLine>())
    {
        room = std::make_shared<BaseUser>(7001, 42, "session", std::move(line));
        app->gameUser = room;
        for (int command = 0; command < 200; ++command)
            room->registerDataCallback(command, [this, command](const json& data) {
                heard.push_back(std::to_string(command) + " " + data.dump());
            });
    }
    Lines news() { return std::exchange(heard, {}); }
    void meet()
    {
        ASSERT_TRUE(wait([&] { return peer.called(); }));
        peer.accept();
    }
    /// Sends a message, as servers do after a login. Otherwise the client would take the line for dead.
    void greet()
    {
        peer.say(99, nullptr);
        advance(0.2f);
        news();
    }
    /// Whether the player sees the notice of a lost line.
    static bool noticed() { return bool(AppBase::getRunningScene()->network_loading); }

    GamePeer peer;
    std::shared_ptr<BaseUser> room;
    Lines heard;
};
