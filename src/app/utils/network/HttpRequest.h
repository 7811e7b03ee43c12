#pragma once

#include "app/utils/network/Http.h"

#include <functional>
#include <nlohmann/json.hpp>

class UserData;

/// One request to the web server, and what its reply sets off. It says itself what a second tap must not ask again:
///
///     HttpRequest{kBuyItem, HttpRequest::Orders, {{"itemId", id}}, updateParts(bought)}.post();
///
/// When the server refuses, the player reads why. Callbacks may come after their view has gone: wrap them in
/// whileAlive().
struct HttpRequest {
    using json = nlohmann::json;
    using Callback = std::function<void()>;
    /// Gets the reply's `responseData`.
    using Result = std::function<void(const json& result)>;
    using Done = std::function<void(const json& result, UserData& account)>;
    static constexpr int kSuccess = 200;

    enum Kind {
        Asks,   // as often as anybody likes
        Joins,  // a room: no other one while it is under way, since the player can be in one
        Orders, // buys or claims: not the same again, since he gets it once for each answer
    };

    int protocolNo;
    Kind kind = Asks;
    json fields = json::object();
    /// The account gets what the reply says of it before the caller hears anything.
    Done done = nullptr;
    /// The server has refused, and the player has read why.
    Callback failed = nullptr;
    /// He cannot afford it, and has not been told.
    Callback shortage = nullptr;
    /// However it ended, also when nothing was asked because the same is under way.
    Callback whenOver = nullptr;
    /// Does not come when the same is under way.
    Http::Answered answered = nullptr;
    bool showLoading = true;
    /// The player has tapped for it, though no view says that he waits.
    bool isAwaited = false;
    bool showRefusal = true;

    void post() const;
    /// What follows when it ends without success, whatever the reason. Call it last.
    void otherwise(Callback failed);
    /// One is under way that keeps this one from being asked.
    bool isLocked() const;
    /// The player is on his way into a room.
    static bool isJoining() { return HttpRequest{0, Joins}.isLocked(); }

private:
    bool locksOut(const HttpRequest& other) const;
    static void send(const std::shared_ptr<const HttpRequest>& request);
    void handle(const json& result) const;
    Http::Failure failure() const;
    Http::Answered whenAnswered() const;
};

// ---- What a reply may set off: `done` of a request

/// The caller gets the reply.
HttpRequest::Done handOver(HttpRequest::Result callback);
/// The account gets what the reply names.
HttpRequest::Done updateParts(HttpRequest::Callback callback = nullptr);
