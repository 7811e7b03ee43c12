#pragma once

#include "engine/scene/Timer.h"
#include "packages/mvc/AppBase.h"

#include <memory>
#include <nlohmann/json_fwd.hpp>

class BaseUser;
class GuideController;
struct Game;
class Seats;
class UserData;

/// The application object: starts the login, keeps the account and the room, and opens every scene and match of the
/// client. When the client lacks a scene or a match, it says so, and the player stays where they are.
class MyApp : public AppBase {
public:
    MyApp();
    ~MyApp() override;

    /// The account. Each successful login makes a new one, and so does playing without a server; null before that.
    std::unique_ptr<UserData> userData;
    /// The model of the room that was entered last, or null.
    std::shared_ptr<BaseUser> gameUser;
    /// The seats that game servers keep for the player.
    std::unique_ptr<Seats> seats;
    /// The tutorial that leads a new player. Null until the first one begins.
    std::unique_ptr<GuideController> guide;

    /// Gets the launch record from the host app and logs in.
    void run() override;
    /// Logs in. On the desktop, opens the login scene for that.
    void enterLoginScene(const GameEntryArgs& args = {});

    /// Opens a scene by its view name.
    void open(const std::string& viewName, const GameEntryArgs& args = {});
    /// The game whose hall the player comes from, even while they sit at a friend's table of another game.
    const Game& home() const;
    /// Opens the hall of home(). With an `etype`, which leads the player on to a room, opens that of the current game.
    void enterHall(const GameEntryArgs& args = {});
    /// Opens a match of a game, whose room model the caller has made. The present scene stays until the game server has
    /// let the player in.
    void enterMatch(int gameId, const GameEntryArgs& args);
    /// Leaves all waiting rooms before the client ends. Takes two seconds at most.
    void end() const;
    /// Tells the player that the client lacks what was to open.
    static void sayMissing(const std::string& what);

private:
    void tickServerClock();

    OwnTimer serverClock_;
};

/// The one application object, from the end of the start-up on.
extern std::unique_ptr<MyApp> app;

/// Makes the room model of a game from the account, as the new `app->gameUser`. For an id that no game has, makes
/// Ludo's. Returns null, and keeps the old model, when nobody is logged in, or when the client lacks the game's rooms
/// and has said so.
BaseUser* createPlayerObj(int gameId);

/// Leads into the match that a reply names with a `gameServer` and a `room`: see RoomReply.h. Only for games of the
/// kind Game::OpenGame.
void gotoGameScene(const nlohmann::json& reply, bool isLogin = false);
