#pragma once

#include <functional>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

/// Sends all requests to the web server. Http handles what all replies have in common: the server's clock, the end of
/// the session, refusals with a text, and damaged replies. NetworkNews says what the player has to know of that.
///
/// A callback may come after its view has gone: wrap it in whileAlive().
class Http {
public:
    using json = nlohmann::json;
    /// Called with the whole reply. Its `responseData` holds what was asked for, with a `code`.
    using Callback = std::function<void(const json& reply)>;
    /// Called when a request has failed. `unreachable`: the connection or the server failed. Otherwise the server
    /// refused, or its reply made no sense.
    using Failure = std::function<void(bool unreachable)>;
    /// Called with the code of the server's answer: 0 without a usable answer, kSessionEnded when the session had
    /// ended.
    using Answered = std::function<void(long long code)>;
    static constexpr int kSessionEnded = -3, kRefused = 1000, kRefusedWithMessage = 705;

    /// Sends a request. `requestData` is a record, or null where a request has no fields. When the session has ended,
    /// or another one has begun since, neither callback is called. `whenOver` is called in any case, once and last. The
    /// request is for the game that runs, unless `gameId` names another one.
    static void post(int protocolNo, const json& requestData = nullptr, Callback callback = nullptr,
                     Failure errorback = nullptr, bool showLoading = true, Answered whenOver = nullptr,
                     bool showRefusal = true, int gameId = 0);

    /// Sends a request whose answer nobody waits for.
    static void tell(int protocolNo, const json& requestData = json::object());

    static std::string session();

    static std::optional<json> decode(std::string_view body);
};
