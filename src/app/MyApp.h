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
/// client. A destination that has not been built yet leaves the player where he is, and he is told.
class MyApp : public AppBase {
public:
    MyApp();
    ~MyApp() override;

    /// The account. Each successful login makes a new one; nothing before the first.
    std::unique_ptr<UserData> userData;
    /// The model of the room that was entered last, or nothing.
    std::shared_ptr<BaseUser> gameUser;
    /// What servers keep for him.
    std::unique_ptr<Seats> seats;
    /// Leads new players, in games that have a tutorial.
    std::unique_ptr<GuideController> guide;

    /// Gets the launch record from the host and logs in.
    void run() override;
    /// Each call is a fresh login.
    void enterLoginScene(const GameEntryArgs& args = {});

    /// Opens a scene by its view name.
    void open(const std::string& viewName, const GameEntryArgs& args = {});
    /// The game whose hall the player comes from, also while he sits at a friend's table of another one.
    const Game& home() const;
    /// Opens the hall of that game.
    void enterHall(const GameEntryArgs& args = {});
    /// Into a match of a game, whose room model the caller has made. The scene stays until the game server has let the
    /// player in.
    void enterMatch(int gameId, const GameEntryArgs& args);
    /// The client ends. Where others still wait with him for a match, their server hears that he has gone.
    void end() const;
    /// Tells the player that the client lacks what was to open.
    static void sayMissing(const std::string& what);

private:
    void tickServerClock();

    OwnTimer serverClock_;
};

/// The one application object, from the end of the start-up on.
extern std::unique_ptr<MyApp> app;

/// Makes the room model of a game from the account, as the new `app->gameUser`. An id that no game has is taken for
/// Ludo's. Nothing, and the old model stays, when nobody is logged in or the game is missing: the player has been told.
BaseUser* createPlayerObj(int gameId);

/// Takes the player into the match of a reply that names a `gameServer` and a `room`: see RoomReply.h. Hall games only
/// get their room model.
void gotoGameScene(const nlohmann::json& reply, bool isLogin = false);
