#pragma once

#include "app/GameEntryArgs.h"
#include "app/utils/seats/Seat.h"

#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

struct Game;

/// What the client was opened for. Both logins ask with it, and it decides where the player goes: at once, or when he
/// has left the match that he had not finished.
struct LoginLaunch {
    int gameId = 0;
    /// A team or private room to join.
    long long teamId = 0;
    long long roomId = 0;
    /// A challenge between friends, which the hall starts by itself.
    bool isWarWithFriends = false;
    bool desktop = false;

    /// From the host's launch record.
    static LoginLaunch current();
    const Game& game() const;
    /// The fields of a login request that do not say who the player is.
    nlohmann::json fields() const;

    /// Somebody waits for him.
    bool isInvited() const { return teamId || roomId || isWarWithFriends; }
    /// The login has told the account for the game that he chose, so the hall of another one would be half empty.
    bool leadsAwayFrom(const Game& hall) const { return isInvited() || &game() != &hall; }
    /// What the hall is told of the team or private room.
    GameEntryArgs entry() const;
    void follow() const;
    /// Makes it the launch record again, which the match under way has changed.
    void restore() const;

    /// Waits for the end of the match under way.
    static std::unique_ptr<const LoginLaunch> next;
    /// Goes there. False when nothing waits.
    static bool followNext();

private:
    void joinRoom() const;
};

/// Where a successful login leads.
struct LoginRoute {
    enum Way {
        Hall,
        Match, // straight into the room of the reply
        Stay,
    };
    Way way = Stay;
    /// For the hall.
    GameEntryArgs args;
    /// The hall is only passed through, back into the room of the reply.
    bool rejoins = false;
};

/// The `responseData` of a login: a new account and the way on, or a refusal.
class LoginReply {
public:
    using json = nlohmann::json;

    LoginReply(json reply, LoginLaunch launch) : reply_(std::move(reply)), launch_(launch) {}

    /// The player is logged in, and the reply holds the account.
    bool succeeded() const;
    /// Makes it the client's account, and its language the client's.
    void takeAccount() const;
    LoginRoute route() const;
    /// Goes there.
    void follow(const LoginRoute& route) const;

    /// Tells the player why he is not logged in. `onOk` runs when he has read it.
    void showRefusal(const std::function<void()>& onOk = nullptr) const;

private:
    LoginRoute routeToRoom() const;
    bool isTeamNamed() const;
    LoginRoute routeToTeam() const;
    LoginRoute routeToTournament() const;
    void takeOptionalParts() const;
    bool isCalledTo(const json& room) const;
    bool isLeft(const Seat::Place& place) const;
    Seat::Place placeOfRoom() const;
    Seat::Place placeOfTeam() const;
    void postponeLaunch() const;
    void resumeSeats(const LoginRoute& route) const;

    json reply_;
    LoginLaunch launch_;
};
