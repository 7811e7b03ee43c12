#include "app/host/DesktopHost.h"

#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/host/DesktopExchange.h"
#include "app/host/DesktopMail.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/ChatMessage.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/TextInput.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <map>
#include <optional>

using nlohmann::json;

namespace {

/// The preference that holds the room's earlier messages, if a developer has written some there.
constexpr const char* kChatHistory = "aa";

void answerMessage(const std::vector<json>& members)
{
    constexpr float kDelay = 2;
    constexpr int kFaces = 7;
    if (members.empty())
        return;
    const json answer{{"contentType", ChatMessage::Emotion},
                      {"from", Random::oneOf(members)},
                      {"content", std::to_string(Random::whole(1, kFaces))}};
    delayCallBack(AppBase::getRunningScene(), kDelay, [answer] { IMonMsg(answer); });
}

void sendMessage(const json& values)
{
    const std::vector<json> members = toList(decodedJson(fieldOf(values, "members")));
    if (DesktopExchange* others = DesktopExchange::current())
        others->send("IMonMsg",
                     {{"contentType", fieldOf(values, "type")},
                      {"from", app->userData->aid},
                      {"content", fieldOf(values, "content")}},
                     members);
    else
        answerMessage(members);
}

/// A recording that is under way. Nothing is recorded but its length.
struct Recording {
    double began = 0;
    json members;
};
std::optional<Recording> recording_;

json startRecording(const json& values)
{
    recording_ = {Clock::monotonic(), decodedJson(fieldOf(values, "members"))};
    return {{"code", 1}};
}

void sendRecording()
{
    if (!recording_ || !app || !app->userData)
        return;
    const int seconds = std::max(1, int(Clock::monotonic() - recording_->began));
    const json message{{"contentType", ChatMessage::Voice},
                       {"from", app->userData->aid},
                       {"moId", "recorded on a desktop"},
                       {"extend", Json::encode({{"audioTime", seconds}})}};
    IMonMsg(message);
    if (DesktopExchange* others = DesktopExchange::current())
        others->send("IMonMsg", message, recording_->members);
    recording_.reset();
}

json openMicrophone(const json& values)
{
    constexpr int kLoud = 50;
    static bool isOpen = false;
    const bool opens = toInteger(values, "enable") != 0;
    DesktopExchange* others = DesktopExchange::current();
    if (others && std::exchange(isOpen, opens) != opens) {
        json volumes = json::object();
        if (opens)
            volumes[std::to_string(app->userData->aid)] = kLoud;
        others->send("qelGlobalOnVoiceVolume", volumes);
    }
    return {{"code", 1}};
}

bool isInvitation(const json& values)
{
    constexpr int kInvitation = 2;
    return DesktopExchange::current() && toInteger(values, "type") == kInvitation;
}

void invite(const json& values)
{
    if (!isInvitation(values))
        return;
    DesktopExchange::current()->send("invitation", {{"aid", app->userData->aid},
                                                    {"name", app->userData->nickname},
                                                    {"gameId", Platform::gameId},
                                                    {"room", decodedJson(fieldOf(values, "extend"))}});
}

struct Service {
    std::function<json(const json& values)> answer;
    /// What the host app would do on the screen, such as "shows an advert"; "" for nothing. A call that has such a text
    /// is answered only if `answersAll` is set, or if it is an invitation.
    std::string shown;
};

json agree(const json&)
{
    return {{"result", 1}, {"code", 1000}};
}

json share(const json& values)
{
    invite(values);
    return agree(values);
}

json advertise(const json& values)
{
    if (DesktopExchange* others = DesktopExchange::current())
        others->watch(qelGlobalOnAdvertisingEnd);
    else
        Stage::get().later(qelGlobalOnAdvertisingEnd);
    return agree(values);
}

json befriend(const json& values)
{
    if (DesktopExchange* others = DesktopExchange::current())
        others->befriend(toInteger(values, "uid"));
    return agree(values);
}

std::function<json(const json&)> mailBox(std::function<json(const json&)> answer)
{
    return
        [answer = std::move(answer)](const json& values) { return DesktopHost::answersAll ? answer(values) : json(); };
}

const std::map<std::string, Service>& services()
{
    static const std::map<std::string, Service> all{
        {"startRecordAudio", {startRecording, ""}},
        {"enableVoiceChannel", {openMicrophone, ""}},
        {"getMessageList", {[](const json&) { return json(Preferences::text(kChatHistory)); }, ""}},
        {"giveUserItem",
         {[](const json&) {
              return json{{"params", {{"result", 1}}}};
          },
          ""}},
        {"getUserMailList", {mailBox([](const json&) { return DesktopMail::list(); }), ""}},
        {"updateUserMail", {mailBox(DesktopMail::update), ""}},
        {"clearUserMailList", {mailBox([](const json&) { return DesktopMail::clear(); }), ""}},
        {"startPay", {agree, "takes the payment"}},
        {"openAdvertising", {advertise, "shows an advert"}},
        {"shareToChat", {share, "shares this with friends"}},
        {"shareToMoments", {agree, "posts this on the timeline"}},
        {"saveToAlbum", {agree, "puts the picture into the album"}},
        {"sendGauntlet", {agree, "challenges friends"}},
        {"makeFriends", {befriend, "asks for the friendship"}},
        {"openBrowser", {agree, "opens a web page"}},
    };
    return all;
}

void serve(const std::string& method, const json& values, const HostReply& callback)
{
    const auto found = services().find(method);
    if (found == services().end())
        return;
    const auto& [answer, shown] = found->second;
    const bool invites = method == "shareToChat" && isInvitation(values), isReal = DesktopHost::answersAll || invites;
    const std::string text = invites ? clientTexts.get("INVITATION_SENT") : "Here the host app " + shown + ".";
    const Ref<Node> notice = shown.empty() ? nullptr : AlertView::toast(text);
    if (!shown.empty() && !isReal)
        return;
    const json reply = answer(values);
    DesktopExchange* others = DesktopExchange::current();
    if (method == "startPay" && others)
        others->pay(toInteger(values, "product_id"), [=] {
            KW::remove(notice); // it would cover what the player has bought
            callback(reply);
        });
    else if (method == "giveUserItem" && others)
        others->give(values, callback);
    else if (callback)
        callback(reply);
}

} // namespace

bool DesktopHost::call(const HostCall& call)
{
    json values = json::object();
    HostReply callback;
    for (const HostCall::Argument& argument : call.arguments()) {
        if (argument.callback)
            callback = argument.callback;
        else if (argument.target != HostCall::Target::Android)
            values[argument.key] = argument.value;
    }
    logLine("for the host: %s %s", call.method().c_str(), Json::encode(values).c_str());
    if (call.method() == "sendMessage")
        sendMessage(values);
    else if (call.method() == "stopRecordAudio")
        sendRecording();
    else if (call.method() == "showInput")
        TextInput::show(
            toText(values, "title"), toText(values, "params"),
            [callback](const std::string& text) {
                callback({{"text", text}});
            },
            [callback](const std::string& text) {
                callback({{"unsent", text}});
            });
    else if (call.method() == "hideInput")
        TextInput::hide();
    else
        serve(call.method(), values, callback);
    return true;
}
