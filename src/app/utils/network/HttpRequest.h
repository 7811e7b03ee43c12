#pragma once

#include "app/utils/network/Http.h"

#include <functional>
#include <nlohmann/json.hpp>

class UserData;

/// One request to the web server, and what its reply sets off. Its kind says whether it can be sent again while it is
/// under way:
///
///     HttpRequest{kBuyItem, HttpRequest::Orders, {{"itemId", id}}, updateParts(bought)}.post();
///
/// Callbacks may come after their view has gone: wrap them in whileAlive().
struct HttpRequest {
    using json = nlohmann::json;
    using Callback = std::function<void()>;
    /// Called with the reply's `responseData`.
    using Result = std::function<void(const json& result)>;
    using Done = std::function<void(const json& result, UserData& account)>;
    static constexpr int kSuccess = 200;

    enum Kind {
        Asks,    // asks or chooses: may be sent at any time, since a second one does no harm
        Joins,   // enters a room: one at a time
        Orders,  // buys, claims or changes pets: not sent again before the answer, or the player would get it twice
        Credits, // credits a payment or a lesson's prize: like Orders, but Claims repeats it where needed
    };

    int protocolNo;
    Kind kind = Asks;
    json fields = json::object();

    // ---- How the request ends: `done`, `otherwise` or `shortage` is called

    /// Called when the request has worked, to take in the reply.
    Done done = nullptr;
    /// Called when the request has failed or was not sent. Unless `shown` is Nothing, the player has read any refusal.
    Callback otherwise = nullptr;
    /// Called instead of `otherwise` when the player cannot afford what they asked for. The player has read no notice
    /// of that yet.
    Callback shortage = nullptr;

    /// Called last in any case: see Http::Answered.
    Http::Answered whenOver = nullptr;

    /// The game whose account the request is about; 0 for the game that runs.
    int gameId = 0;

    /// What the player sees of the request. Each shows all that the ones before it show.
    enum Shown {
        Nothing,
        Refusals,    // why the server refuses
        Failures,    // that the server cannot be reached: for what the player has tapped for
        WaitingView, // that the client waits for the answer
    };
    Shown shown = WaitingView;
    /// Whether the player waits no longer for the answer to this join. Set by the button that cancels it.
    bool isCancelled = false;

    void post() const;
    /// Whether a request under way keeps this one from being sent.
    bool isLocked() const;
    static bool isJoining() { return HttpRequest{0, Joins}.isLocked(); }

private:
    bool locksOut(const HttpRequest& other) const;
    static void send(const std::shared_ptr<HttpRequest>& request);
    static void cancel(const std::shared_ptr<HttpRequest>& request);
    void handle(const json& result);
    void end(long long code = 0) const;
    void findWhatIsLost() const;
    Http::Failure failure() const;
};

// ---- Functions to use as `HttpRequest::done`

/// Hands the reply to the callback, and changes nothing else.
HttpRequest::Done handOver(HttpRequest::Result callback);
/// Updates the account with what the reply says, then calls back.
HttpRequest::Done updateParts(HttpRequest::Callback callback = nullptr);
