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

    /// `accName`: what he has typed, on a desktop.
    LoginReply(json reply, Call call, std::string accName = "")
        : reply_(std::move(reply)), call_(call), accName_(std::move(accName))
    {
    }

    /// Takes the account and goes where the reply leads; or tells him why he is not logged in, and `onRefused` runs
    /// when he has read it.
    void handle(const std::function<void()>& onRefused = nullptr) const;

    /// The player is logged in, and the reply holds the account.
    bool succeeded() const;
    /// True when another try would end the same way: the player has to log in to the host app, lacks the gold, or the
    /// room is gone.
    bool isFinal() const;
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
    void postponeCall() const;
    void resumeSeats(const LoginRoute& route) const;

    json reply_;
    Call call_;
    std::string accName_;
};
