#pragma once

#include "app/GameRooms.h"
#include "engine/scene/Timer.h"
#include "packages/mvc/AppBase.h"

#include <memory>

class UserData;

/// The application object: starts the login, keeps the account and the room, and opens every scene and match of the
/// client. A destination that has not been built yet leaves the player where he is, and he is told.
class MyApp : public AppBase {
public:
    MyApp();
    ~MyApp() override;

    /// The account. Each successful login makes a new one; nothing before the first.
    std::unique_ptr<UserData> userData;
    /// The model of the room that was entered last, or nothing.
    std::shared_ptr<BaseUser> gameUser;

    /// Gets the launch record from the host and logs in.
    void run() override;
    /// Each call is a fresh login.
    void enterLoginScene(const GameEntryArgs& args = {});

    // ---- Halls and scenes without a game server

    void enterLudoHallScene(const GameEntryArgs& args = {});
    void enterTolvaneOfflineGameScene(const GameEntryArgs& args) { open("ludo/views/TolvaneOfflineScene", args); }
    void enterTolvaneGameBackScene(const GameEntryArgs& args) { open("ludo/views/TolvaneGameBackScene", args); }
    void enterBalootHallScene(const GameEntryArgs& args = {}) { open("baloot/views/BalootHallScene", args); }
    void enterBalootGameBackScene(const GameEntryArgs& args) { open("baloot/views/BalootGameBackScene", args); }
    void enterBalootGameOfflineScene(const GameEntryArgs& args) { open("baloot/views/BalootGameOfflineScene", args); }
    void enterYahtzeeHallScene(const GameEntryArgs& args = {}) { open("yahtzee/views/YahtzeeHallScene", args); }
    void enterYahtzeeGuideGameScene();
    void enterSpyHallScene(const GameEntryArgs& args = {}) { open("spy/views/SpyHallScene", args); }
    void enterSpyGameOfflineScene(const GameEntryArgs& args) { open("spy/views/SpyGameOfflineScene", args); }

    // ---- Matches: the scene stays until the game server has let the player in

    void enterTolvaneGameScene(const GameEntryArgs& args) { GameRooms::enter(GameRooms::Ludo, args); }
    void enterTolvaneCreateTeamUpGameScene(const GameEntryArgs& args) { GameRooms::enter(GameRooms::LudoTeam, args); }
    void enterBalootGameScene(const GameEntryArgs& args) { GameRooms::enter(GameRooms::Baloot, args); }
    /// The tournament is the account's.
    void enterBalootMatchGameScene() { GameRooms::enter(GameRooms::BalootMatch, {}); }
    void enterYahtzeeGameScene(const GameEntryArgs& args) { GameRooms::enter(GameRooms::Yahtzee, args); }
    void enterGuessGameScene(const GameEntryArgs& args) { GameRooms::enter(GameRooms::Guess, args); }
    void enterSpyGameScene(const GameEntryArgs& args) { GameRooms::enter(GameRooms::Spy, args); }

    /// Marks the running scene as one in which a match is played.
    void setPlayingSign();

private:
    void open(const std::string& viewName, const GameEntryArgs& args);
    void tickServerClock();

    Timer serverClock_;
};

/// The one application object, from the end of the start-up on.
extern std::unique_ptr<MyApp> app;
