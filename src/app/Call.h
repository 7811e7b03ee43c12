#pragma once

#include "app/GameEntryArgs.h"

#include <nlohmann/json_fwd.hpp>

struct Game;

/// What the player has been called to: by the icon that he has touched, by a friend who waits at a table or in a team,
/// to a battle, or by a link. There is one, `Call::current`, which holds until he has followed it or given it up. Both
/// logins ask with it, and a match that is under way comes first.
struct Call {
    static Call current;

    int gameId = 0;
    /// Where somebody waits for him.
    long long teamId = 0;
    long long roomId = 0;
    /// Friends challenge each other. Who has no `roomId` yet is to make a table, and to invite them.
    bool isBattle = false;
    bool isOnDesktop = false;
    /// What the hall opens by itself.
    int link = 0;

    /// It waits for the end of the match under way.
    bool isPostponed = false;
    /// Whose it is. Nobody's before the login.
    long long playerId = 0;

    // ---- The login

    /// What it asks with. On phones that is what the client was opened for; on a desktop he has just chosen a game.
    static Call forLogin();
    /// The fields of the request that do not say who the player is.
    nlohmann::json fields() const;
    const Game& game() const;

    // ---- Following it

    /// Somebody waits for him.
    bool isInvited() const { return teamId || roomId || isBattle; }
    /// The login has told the account for the game that he chose, so the hall of another one would be half empty.
    bool leadsAwayFrom(const Game& hall) const { return isPostponed && (isInvited() || &game() != &hall); }
    /// What the hall is told of the team or private room.
    GameEntryArgs entry() const;
    /// Goes there now.
    static void follow(const Call& call);
    /// The match that came first is over. False when nothing has waited for that.
    static bool followPostponed();

    // ---- A battle

    /// He is to invite his friends.
    static bool isBattleDue() { return current.isBattle && !current.isPostponed; }
    /// They are invited, or he has got to theirs.
    static void endBattle() { current.isBattle = false; }
    /// He does something else.
    static void giveUpBattle() { current.isBattle = current.isUntold = false; }
    /// The server hears with his next room login that he has come for one: 1, and then 0.
    static int tellBattle();
    bool isUntold = false;
};
