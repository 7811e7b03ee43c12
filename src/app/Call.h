#pragma once

#include "app/GameEntryArgs.h"

#include <nlohmann/json_fwd.hpp>

struct Game;

/// What calls the player somewhere: the icon that they have touched, a friend at a table or in a team, a battle, or a
/// link. `Call::current` holds until the player has followed it or given it up.
struct Call {
    static Call current;

    int gameId = 0;
    /// The team or table where somebody waits for the player, or 0.
    long long teamId = 0;
    long long roomId = 0;
    /// Whether friends challenge each other to a match. Without a `roomId`, the player is to open a table and invite
    /// them.
    bool isBattle = false;
    /// The number of the view that the hall opens as soon as the player arrives, or 0.
    int link = 0;

    /// Whether the call waits until the player has left their present table, or on phones until the login to its game
    /// has worked.
    bool isPostponed = false;
    /// The player whom a postponed call is for.
    long long playerId = 0;
    /// How often the web server has refused the login to the game of this call.
    int refusals = 0;

    // ---- The login

    /// Returns the call to log in with. This is `current`, which leads to the running game unless it is postponed. On a
    /// desktop, a postponed call gives way to a new one, to the game that the player has just chosen.
    static Call prepareLogin();
    /// The fields of the login request that say where the player is going.
    nlohmann::json fields() const;
    /// The game that the call leads to, or the running game if the client does not know that one.
    const Game& game() const;

    // ---- Following the call

    bool involvesFriends() const { return teamId || roomId || isBattle; }
    bool leadsAwayFrom(const Game& hall) const { return isPostponed && (involvesFriends() || &game() != &hall); }
    /// The arguments with which the hall opens, so that it leads the player on into the team or private room.
    GameEntryArgs entry() const;
    /// Makes this the current call, and leads the player to where it calls them.
    static void follow(const Call& call);
    static bool followPostponed();

    // ---- A battle

    /// Whether the player has a battle to go to, or to invite friends to.
    static bool isBattleDue() { return current.isBattle && !current.isPostponed; }
    /// Notes that the client need not lead the player to the battle any more. The next room login may still mention it.
    static void endBattle() { current.isBattle = false; }
    /// Drops the battle, also for the next room login.
    static void giveUpBattle() { current.isBattle = current.isUntold = false; }
    /// Returns what the next room login says of a battle: 1 if the player has come for one, but only once; else 0.
    static int tellBattle();
    /// Whether the next room login still has to say that the player has come for a battle.
    bool isUntold = false;
};
