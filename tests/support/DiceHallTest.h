#pragma once

#include "tests/support/ServerTest.h"

#include <string>

/// A player in the hall of the dice game, on the server that people play against.
class DiceHallTest : public ServerTest {
protected:
    DiceHallTest()
    {
        Files::setRoots({"res", "build/assets"}); // what has no size is hard to touch
        useTable(GAME_YAHTZEE_ID);
        logInAs("layla", GAME_YAHTZEE_ID);
        constexpr int kNone = 6;
        app->userData->setCurrentRrankingIndex(kNone); // else the league's news would lie over the hall
    }

    void enterHall()
    {
        app->enterHall({});
        advance(1);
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
