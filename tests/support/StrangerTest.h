#pragma once

#include "app/Call.h"
#include "tests/support/AppTest.h"
#include "tests/support/SilentLine.h"
#include "tests/support/StandInHost.h"

#include <functional>

/// A match scene, and a server that others have written: the test speaks for it, entry by entry.
template <class Room> class StrangerTest : public AppTest {
protected:
    /// `more`: what the login of this game says besides.
    explicit StrangerTest(int gameId, const std::string& more = "") : kLogin("1 [\"session\",100,7001,42" + more + "]")
    {
        Files::setRoots({"res", "build/assets"});
        Platform::gameId = gameId;
        logIn();
        app->userData->setLanguage("en");
        takeRoom();
    }
    ~StrangerTest() override { app->gameUser = nullptr; }

    /// One that has heard nothing yet.
    void takeRoom()
    {
        room = std::make_shared<Room>(7001, 42, "session", std::make_shared<SilentLine>(asked));
        room->room_id = 100;
        app->gameUser = room;
    }
    void hear(int command, const std::string& data) { room->dataDispatch(command, json::parse(data)); }

    /// Whether somebody who has come for a battle with friends invites them while this happens.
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

    /// What the server hears from who wants to know how things stand.
    const std::string kLogin;
    Lines asked;
    std::shared_ptr<Room> room;
};
