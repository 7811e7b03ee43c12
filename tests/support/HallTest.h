#pragma once

#include "tests/support/ServerTest.h"

#include <string>

/// A player in a hall, on the server that people play against.
class HallTest : public ServerTest {
protected:
    explicit HallTest(int gameId)
    {
        Files::setRoots({"res", "build/assets"}); // what has no size is hard to touch
        useTable(gameId);
        logInAs("layla", gameId);
        hideNews();
    }

    /// Of the league, which would lie over the hall.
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
