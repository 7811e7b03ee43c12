#pragma once

#include "tests/support/ServerTest.h"

#include <string>

/// A player who has logged in at the development server, and can go to the game's hall.
class HallTest : public ServerTest {
protected:
    explicit HallTest(int gameId)
    {
        Files::setRoots({"res", "build/assets"}); // finds the pictures, without which buttons have no size to tap
        useTable(gameId);
        logInAs("layla", gameId);
        hideNews();
    }

    static void hideNews()
    {
        constexpr int kNone = 6;
        app->userData->setCurrentRrankingIndex(kNone);
    }
    static ViewBase& running() { return *AppBase::getRunningScene(); }
    static bool isIn(const char* scene) { return running().sceneName.find(scene) != std::string::npos; }
    template <class View> static View* shown()
    {
        return dynamic_cast<View*>(running().search([](const Node& node) { return dynamic_cast<const View*>(&node); }));
    }
    void press(const std::string& name)
    {
        Node* node = running().find(name);
        ASSERT_TRUE(node) << name;
        tap(node);
        advance(0.5f);
    }
};
