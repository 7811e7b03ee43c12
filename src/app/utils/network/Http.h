#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

/// The one way to the game's web server. Every request travels in the same envelope. What all replies have in common is
/// dealt with here, and told to the player where there is something to tell (see NetworkNews): the server's clock, a
/// session that has ended, messages that stand for a refusal, damage.
///
/// A callback may come after its view has gone: wrap it in whileAlive().
class Http {
public:
    using json = nlohmann::json;
    /// Gets the whole reply. `responseData` holds what was asked for, with its `code`.
    using Callback = std::function<void(const json& reply)>;
    /// `unreachable`: the line or the server failed. Otherwise the server refused, or its reply made no sense.
    using Failure = std::function<void(bool unreachable)>;
    /// The code that the server has answered with: 0 when no answer came, kSessionEnded when the session had ended.
    using Answered = std::function<void(long long code)>;
    static constexpr int kSessionEnded = -3;

    /// `requestData` is a record, or null where a request has no fields. The player sees that he waits until it is
    /// over. When the session has ended, or another one has begun since, neither callback comes. `whenOver` comes in
    /// any case, once and last. Without `showRefusal` the player reads nothing but that his session has ended. It is
    /// asked for the game that runs, unless `gameId` names another one.
    static void post(int protocolNo, const json& requestData = nullptr, Callback callback = nullptr,
                     Failure errorback = nullptr, bool showLoading = true, Answered whenOver = nullptr,
                     bool showRefusal = true, int gameId = 0);

    /// Nobody waits for the answer.
    static void tell(int protocolNo, const json& requestData = json::object());

    /// The session that requests are made in; "" before the first login.
    static std::string session();

    /// What the body of an answer says. Nothing when that is no reply, or more than any reply holds.
    static std::optional<json> decode(std::string_view body);
};
