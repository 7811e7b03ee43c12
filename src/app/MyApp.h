#pragma once

#include "engine/scene/Timer.h"
#include "packages/mvc/AppBase.h"

#include <memory>

class BaseUser;
class GuideController;
struct Game;
class Seats;
class UserData;

/// The application object: starts the login, keeps the account and the room, and opens scenes and matches.
class MyApp : public AppBase {
public:
    MyApp();
    ~MyApp() override;

    /// The account. Each successful login makes a new one, and so does playing without a server; null before that.
    std::unique_ptr<UserData> userData;
    /// The model of the latest room; null before the first one.
    std::shared_ptr<BaseUser> gameUser;
    std::unique_ptr<Seats> seats;
    /// The tutorial and the hints of the last hall's game, or null.
    std::unique_ptr<GuideController> guide;

    void run() override;
    /// Logs in. On the desktop, opens the login scene instead.
    void enterLoginScene(const GameEntryArgs& args = {});

    void open(const std::string& viewName, const GameEntryArgs& args = {});
    /// The game to whose hall the player returns, even from a friend's table of another game.
    const Game& home() const;
    /// Opens the hall of home(), or the current game's if `args.etype` says what to do on arrival.
    void enterHall(const GameEntryArgs& args = {});
    /// Leads the player into a match of a game. The caller has made the room model.
    void enterMatch(int gameId, const GameEntryArgs& args);
    /// Call it before the client ends. The stage goes on meanwhile, for two seconds at most.
    void leaveWaitingRooms();
    /// Tells the player that something is missing in this client. The log names it: `what`.
    static void sayMissing(const std::string& what);

private:
    void tickServerClock();

    OwnTimer serverClock_;
};

/// The one application object; null before startApplication().
extern std::unique_ptr<MyApp> app;

/// Makes the room model of a game from the account, as the new `app->gameUser`. For an id that no game has, makes
/// Ludo's. Returns null, and keeps the old model, when nobody is logged in or the client lacks the game's rooms.
BaseUser* createPlayerObj(int gameId);
