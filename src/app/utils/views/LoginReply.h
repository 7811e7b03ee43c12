#pragma once

#include "app/Call.h"
#include "app/utils/seats/Seat.h"

#include <functional>
#include <memory>
#include <nlohmann/json.hpp>
#include <string>

struct Game;

/// Where a successful login leads.
struct LoginRoute {
    enum Way {
        Hall,
        Match, // a match: the room that the reply names
        Stay,  // nowhere: this client does not know the game of the room
    };
    Way way = Stay;
    /// The arguments with which the hall opens.
    GameEntryArgs args;
    /// Whether the hall is only a stop on the way back into the room that the reply names.
    bool rejoins = false;
};

/// The `responseData` of a login: the account and where the player goes next, or a refusal.
class LoginReply {
public:
    using json = nlohmann::json;

    /// `accName`: the account name that the player has typed, on a desktop.
    LoginReply(json reply, Call call, std::string accName = "")
        : reply_(std::move(reply)), call_(call), accName_(std::move(accName))
    {
    }

    /// Takes the account, and leads the player on as the reply says. If the login was refused, tells them why, and
    /// calls `onRefused` once they have read it.
    void handle(const std::function<void()>& onRefused = nullptr) const;

    bool succeeded() const;
    /// Whether another try would end the same way: the player has to log in to the host app, lacks the gold, or the
    /// room is gone.
    bool isFinal() const;
    void takeAccount() const;
    LoginRoute route() const;
    void follow(const LoginRoute& route) const;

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
    void postponeCall() const;
    void resumeSeats(const LoginRoute& route) const;

    json reply_;
    Call call_;
    std::string accName_;
};
