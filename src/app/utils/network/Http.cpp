#include "app/utils/network/Http.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRequest.h"
#include "app/utils/network/NetworkNews.h"
#include "config/Config.h"
#include "engine/base/Clock.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/io/Deflate.h"
#include "engine/io/HttpClient.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <utility>

namespace {

/// Bytes that a reply may hold, packed or not. The longest, rankings, stay far below.
constexpr size_t kLongestReply = 4 << 20;

std::string envelope(int protocolNo, const json& requestData, int gameId)
{
    json parameter{{"protocolNo", protocolNo},
                   {"version", config.GAME_VERSION},
                   {"platform", Platform::name()},
                   {"gameId", gameId ? gameId : Platform::gameId},
                   {"l", LANGUAGE}};
    if (app && app->userData) {
        parameter["sessionId"] = app->userData->sessionId;
        parameter["aid"] = app->userData->aid;
    }
    if (!requestData.is_null())
        parameter["requestData"] = Json::encode(requestData); // a text that holds JSON
    if (Platform::isDesktop() && !config.LOGIN_PLATFORM)
        parameter["type"] = "win";
    return Json::encode({{"parameter", parameter}});
}

void say(const std::string& text)
{
    if (!text.empty())
        notify(NetworkNews::message, text);
}

/// Tells the player that the session has ended, if they have not read it yet or wait for this answer. Further answers
/// may come while they are logging in again, and must not disturb them.
void tellEndOfSession(bool showLoading)
{
    const bool isTold = app && app->userData && app->userData->hasEnded;
    if (app && app->userData)
        app->userData->mayBeElsewhere = true;
    if (showLoading || !isTold)
        notify(NetworkNews::sessionEnded);
}

/// Sets the server's clock by a reply that took this many seconds. The time that it took does not set the clock back.
void setServerClock(const json& reply, double seconds)
{
    const long long written = toInteger(reply, "serverTtime");
    if (hasField(reply, "serverTtime"))
        SERVERTIME = std::clamp(SERVERTIME, written, written + (long long)(seconds));
}

void handleReply(const json& reply, const Http::Callback& callback, const Http::Failure& errorback, bool showLoading,
                 bool showRefusal)
{
    if (toInteger(reply, "status") == Http::kSessionEnded)
        return tellEndOfSession(showLoading);
    const json& result = fieldOf(reply, "responseData");
    const long long code = toInteger(result, "code");
    const json& message = fieldOf(result, "msg");
    const std::string text = message.is_string() ? message.get<std::string>() : "";
    if (code == Http::kRefused) {
        if (showRefusal)
            say(text);
        notify(errorback, false);
    } else if (code != Http::kRefusedWithMessage) {
        notify(callback, reply);
    } else if (!text.empty()) {
        notify(errorback, false);
        if (showRefusal)
            say(text);
    }
}

void handle(const HttpReply& answer, const json& reply, const Http::Callback& callback, const Http::Failure& errorback,
            bool showLoading, bool showRefusal)
{
    if (!answer.ok()) {
        if (showLoading && !errorback)
            notify(NetworkNews::unreachable);
        notify(errorback, true);
        return;
    }
    if (!reply.is_null()) {
        handleReply(reply, callback, errorback, showLoading, showRefusal);
        return;
    }
    notify(errorback, false);
    if (showRefusal)
        notify(NetworkNews::damaged);
}

long long codeOf(const json& reply)
{
    const bool hasEnded = toInteger(reply, "status") == Http::kSessionEnded;
    return hasEnded ? Http::kSessionEnded : toInteger(fieldOf(reply, "responseData"), "code");
}

std::string faultOf(const HttpReply& answer, const json& reply)
{
    if (!answer.ok())
        return answer.fault();
    if (reply.is_null())
        return "the answer cannot be read";
    const long long code = codeOf(reply);
    const bool isFine = code == 0 || code == HttpRequest::kSuccess;
    return isFine ? "" : "code " + std::to_string(code) + " " + toText(fieldOf(reply, "responseData"), "msg");
}

} // namespace

void Http::post(int protocolNo, const json& requestData, Callback callback, Failure errorback, bool showLoading,
                Answered whenOver, bool showRefusal, int gameId)
{
    const auto endWait = showLoading && NetworkNews::waits ? NetworkNews::waits() : nullptr;
    HttpLimits limits;
    limits.bytes = kLongestReply;
    HttpClient::post(
        config.URL(), Deflate::pack(envelope(protocolNo, requestData, gameId)),
        [protocolNo, session = session(), asked = Clock::monotonic(), callback = std::move(callback),
         errorback = std::move(errorback), whenOver = std::move(whenOver), endWait, showLoading,
         showRefusal](const HttpReply& answer) {
            const json reply = answer.ok() ? decode(answer.body).value_or(json()) : json();
            if (const std::string fault = faultOf(answer, reply); !fault.empty())
                logLine("request %d: %s", protocolNo, fault.c_str());
            notify(endWait);
            const bool isCurrent = session == Http::session();
            if (isCurrent) {
                setServerClock(reply, Clock::monotonic() - asked);
                guarded(handle, answer, reply, callback, errorback, showLoading, showRefusal);
            }
            notify(whenOver, isCurrent ? codeOf(reply) : 0); // 0 for an answer to an earlier login's request
        },
        limits);
}

void Http::tell(int protocolNo, const json& requestData)
{
    post(protocolNo, requestData, nullptr, nullptr, false);
}

std::string Http::session()
{
    return app && app->userData ? app->userData->sessionId : "";
}

std::optional<json> Http::decode(std::string_view body)
{
    // Removes the blanks that some servers put before the reply.
    body.remove_prefix(std::min(body.find_first_not_of(" \t\n\v\f\r"), body.size()));
    std::optional<std::string> text = Deflate::unpack(body, kLongestReply);
    std::optional<json> reply = text ? Json::decode(*text) : std::nullopt;
    return reply && reply->is_object() ? reply : std::nullopt;
}
