#include "app/utils/network/Http.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "config/Config.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"
#include "engine/io/Deflate.h"
#include "engine/io/HttpClient.h"
#include "engine/io/Json.h"

namespace {

/// Bytes that a reply may hold, packed or not. The longest, rankings, stay far below.
constexpr size_t kLongestReply = 4 << 20;
/// Above the waiting view.
constexpr int kAlertZ = 1001;

constexpr int kRefused = 1000;
constexpr int kRefusedWithMessage = 705;

/// Known before any text table, and in Chinese when the host is.
struct Texts {
    const char* LONG_TIME_NOT_LOGIN = "No login for a long time, or logined in another device";
    const char* NETWORK_ERROR = "Network error";
};

Texts texts()
{
    if (PLATFORM_LANGUAGE == "cn")
        return {"您长时间未登录，或已在其他设备登录！", "网络请求错误"};
    if (PLATFORM_LANGUAGE == "tw")
        return {"您長時間未登錄,或已在其他設備登錄!", "網路請求錯誤"};
    if (LANGUAGE == "ar")
        return {"لم تسجّل الدخول منذ مدة طويلة، أو سُجّل الدخول من جهاز آخر", "خطأ في الشبكة"};
    if (LANGUAGE == "in")
        return {"Kamu sudah lama tidak masuk, atau akunmu dipakai di perangkat lain", "Kesalahan jaringan"};
    return {};
}

std::string envelope(int protocolNo, const json& requestData)
{
    json parameter{{"protocolNo", protocolNo},
                   {"version", config.GAME_VERSION},
                   {"platform", Platform::name()},
                   {"gameId", Platform::gameId},
                   {"l", LANGUAGE}};
    if (app && app->userData) {
        parameter["sessionId"] = app->userData->sessionId;
        parameter["aid"] = app->userData->aid;
    }
    if (!requestData.is_null())
        parameter["requestData"] = Json::encode(requestData); // a text within the text
    if (Platform::name() == "windows" && !config.LOGIN_PLATFORM)
        parameter["type"] = "win";
    return Json::encode({{"parameter", parameter}});
}

std::string currentSession()
{
    return app && app->userData ? app->userData->sessionId : "";
}

void showMessage(const std::string& text)
{
    if (!text.empty())
        AlertView::show({"", text}, AlertView::Toast, kAlertZ);
}

void handleReply(const json& reply, const Http::Callback& callback, const Http::Failure& errorback)
{
    if (hasField(reply, "serverTtime"))
        SERVERTIME = toInteger(reply, "serverTtime");
    if (toInteger(reply, "status") == Http::kSessionEnded) {
        Http::askForLogin();
        return;
    }
    const json& result = fieldOf(reply, "responseData");
    const long long code = toInteger(result, "code");
    const json& message = fieldOf(result, "msg");
    const std::string text = message.is_string() ? message.get<std::string>() : "";
    if (code == kRefused) {
        showMessage(text);
        notify(errorback, false);
    } else if (code != kRefusedWithMessage) {
        notify(callback, reply);
    } else if (!text.empty()) {
        notify(errorback, false);
        showMessage(text);
    }
}

void handle(const HttpReply& answer, const Http::Callback& callback, const Http::Failure& errorback, bool isAwaited)
{
    if (!answer.ok()) {
        GameEvent::dispatchEvent(GameEvent::NETWORK_ERROR, {{"isUntold", isAwaited && !errorback}});
        notify(errorback, true);
        return;
    }
    if (std::optional<json> reply = Http::decode(answer.body)) {
        handleReply(*reply, callback, errorback);
        return;
    }
    notify(errorback, false);
    // Before a hotel's login page, every request ends here.
    static Ref<Node> alert;
    if (!alert)
        alert = AlertView::tell("", texts().NETWORK_ERROR);
}

long long codeOf(const HttpReply& answer)
{
    const json reply = answer.ok() ? Http::decode(answer.body).value_or(json()) : json();
    const bool hasEnded = toInteger(reply, "status") == Http::kSessionEnded;
    return hasEnded ? Http::kSessionEnded : toInteger(fieldOf(reply, "responseData"), "code");
}

} // namespace

void Http::post(int protocolNo, const json& requestData, Callback callback, Failure errorback, bool showLoading,
                WhenOver whenOver, Answered answered)
{
    const auto wait = showLoading ? std::make_shared<Wait>() : nullptr;
    HttpLimits limits;
    limits.bytes = kLongestReply;
    HttpClient::post(
        config.URL(), Deflate::pack(envelope(protocolNo, requestData)),
        [protocolNo, session = currentSession(), callback = std::move(callback), errorback = std::move(errorback),
         whenOver = std::move(whenOver), answered = std::move(answered), wait](const HttpReply& answer) {
            if (!answer.ok())
                logLine("request %d has failed: %s", protocolNo, answer.fault().c_str());
            if (wait)
                wait->end();
            const bool isCurrent = session == currentSession();
            if (isCurrent)
                guarded(handle, answer, callback, errorback, wait != nullptr);
            notify(whenOver);
            if (answered)
                notify(answered, isCurrent ? codeOf(answer) : 0); // else it was for an earlier login
        },
        limits);
}

void Http::tell(int protocolNo, const json& requestData)
{
    post(protocolNo, requestData, nullptr, nullptr, false);
}

void Http::askForLogin()
{
    ViewBase* scene = AppBase::getRunningScene();
    if (scene)
        KW::remove(scene->httpNetErrorAlert);
    Node* alert =
        AlertView::show({"", texts().LONG_TIME_NOT_LOGIN, [] { app->enterLoginScene(); }}, AlertView::Message, kAlertZ);
    if (scene)
        scene->httpNetErrorAlert = alert;
}

std::optional<json> Http::decode(std::string_view body)
{
    // Some servers put blanks around it. Behind the end of the stream they do no harm.
    body.remove_prefix(std::min(body.find_first_not_of(" \t\n\v\f\r"), body.size()));
    std::optional<std::string> text = Deflate::unpack(body, kLongestReply);
    std::optional<json> reply = text ? Json::decode(*text) : std::nullopt;
    return reply && reply->is_object() ? reply : std::nullopt;
}
