#pragma once

#include "engine/scene/Timer.h"
#include "packages/mvc/AppBase.h"

#include <memory>

/// The application object: starts the login and opens every scene and match of the client.
class MyApp : public AppBase {
public:
    MyApp();
    ~MyApp() override;

    /// Gets the launch record from the host and logs in.
    void run() override;
    /// Each call is a fresh login.
    void enterLoginScene(const GameEntryArgs& args = {});

    void enterLudoHallScene(const GameEntryArgs& args = {}) { enterScene("ludo/views/LudoHallScene", args); }
    void enterTolvaneOfflineGameScene(const GameEntryArgs& args) { enterScene("ludo/views/TolvaneOfflineScene", args); }
    void enterTolvaneGameBackScene(const GameEntryArgs& args) { enterScene("ludo/views/TolvaneGameBackScene", args); }
    void enterBalootHallScene(const GameEntryArgs& args = {}) { enterScene("baloot/views/BalootHallScene", args); }
    void enterBalootGameBackScene(const GameEntryArgs& args) { enterScene("baloot/views/BalootGameBackScene", args); }
    void enterBalootGameOfflineScene(const GameEntryArgs& args)
    {
        enterScene("baloot/views/BalootGameOfflineScene", args);
    }
    void enterYahtzeeHallScene(const GameEntryArgs& args = {}) { enterScene("yahtzee/views/YahtzeeHallScene", args); }
    void enterYahtzeeGuideGameScene();
    void enterSpyHallScene(const GameEntryArgs& args = {}) { enterScene("spy/views/SpyHallScene", args); }
    void enterSpyGameOfflineScene(const GameEntryArgs& args) { enterScene("spy/views/SpyGameOfflineScene", args); }

    /// Marks the running scene as one in which a match is played.
    void setPlayingSign();

private:
    void tickServerClock();

    Timer serverClock_;
};

/// The one application object, from the end of the start-up on.
extern std::unique_ptr<MyApp> app;
