#pragma once

#include "app/Call.h"
#include "tests/support/AppTest.h"
#include "tests/support/SilentLine.h"
#include "tests/support/StandInHost.h"

#include <functional>

/// A player at a table without a server. The test itself writes each message, as servers by other people may send it.
template <class Room> class StrangerTest : public AppTest {
protected:
    /// `more`: what the login of this game has after the usual entries, such as `,"en"`.
    explicit StrangerTest(int gameId, const std::string& more = "") : kLogin("1 [\"session\",100,7001,42" + more + "]")
    {
        Files::setRoots({"res", "build/assets"});
        Platform::gameId = gameId;
        logIn();
        app->userData->setLanguage("en");
        takeRoom();
    }
    ~StrangerTest() override { app->gameUser = nullptr; }

    void takeRoom()
    {
        room = std::make_shared<Room>(7001, 42, "session", std::make_shared<SilentLine>(asked));
        room->room_id = 100;
        app->gameUser = room;
    }
    void hear(int command, const std::string& data) { room->dataDispatch(command, json::parse(data)); }

    /// Calls happen() for a player who has come for a battle with friends. Returns whether the client has challenged
    /// the friends.
    static bool invitesToBattle(const std::function<void()>& happen)
    {
        StandInHost host(StandInHost::Ios);
        bool isAsked = false;
        host.serve = [&](const std::string& method, const json&) {
            isAsked |= method == "sendGauntlet";
            return json();
        };
        Call::current.isBattle = true;
        happen();
        return isAsked;
    }

    /// The login as the room sends it, at first and whenever it asks for the state of the match.
    const std::string kLogin;
    Lines asked;
    std::shared_ptr<Room> room;
};
