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
        Asks,    // as often as anybody likes
        Joins,   // a room: no other one while it is under way, since the player can be in one
        Orders,  // buys or claims: not the same again, since he gets it once for each answer
        Credits, // what he has paid for through the host: the same, and Claims asks until it has arrived
    };

    int protocolNo;
    Kind kind = Asks;
    json fields = json::object();

    // ---- How it ends: one of these three

    /// It has worked. The account gets what the reply says of it before the caller hears anything.
    Done done = nullptr;
    /// It has not, whatever the reason, or the same is under way. He has read what the server says.
    Callback otherwise = nullptr;
    /// In the place of `otherwise`: he cannot afford it, and has not been told.
    Callback shortage = nullptr;

    /// Follows in any case, with the code that the server has answered with: 0 when no answer came,
    /// Http::kSessionEnded when the session had ended.
    Http::Answered whenOver = nullptr;

    /// Whose account it is about: that of the game that runs, unless this names another one.
    int gameId = 0;

    // ---- What he sees of it

    bool showLoading = true;
    /// The player has tapped for it, though no view says that he waits.
    bool isAwaited = false;
    bool showRefusal = true;

    void post() const;
    /// One is under way that keeps this one from being asked.
    bool isLocked() const;
    /// The player is on his way into a room.
    static bool isJoining() { return HttpRequest{0, Joins}.isLocked(); }

private:
    bool locksOut(const HttpRequest& other) const;
    static void send(const std::shared_ptr<HttpRequest>& request);
    void handle(const json& result);
    void end(long long code = 0) const;
    void findWhatIsLost() const;
    Http::Failure failure() const;
};

// ---- What a reply may set off: `done` of a request

/// The caller gets the reply.
HttpRequest::Done handOver(HttpRequest::Result callback);
/// The account gets what the reply names.
HttpRequest::Done updateParts(HttpRequest::Callback callback = nullptr);
