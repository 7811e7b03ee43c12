#include "app/host/DesktopHost.h"

#include "app/HostNews.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Numbers.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "packages/mvc/AppBase.h"

#include <map>

using nlohmann::json;

namespace {

/// A developer may keep a chat history under this key.
constexpr const char* kChatHistory = "aa";

const std::map<std::string, std::function<json()>>& answers()
{
    static const std::map<std::string, std::function<json()>> all{
        {"startRecordAudio",
         [] {
             return json{{"code", 1}};
         }},
        {"getMessageList", [] { return json(Preferences::text(kChatHistory)); }},
        {"getUserMailList", [] { return json(); }},
        {"giveUserItem",
         [] {
             return json{{"params", {{"result", 1}}}};
         }},
    };
    return all;
}

/// Somebody in the room answers a chat message with a face.
void answerMessage(const std::vector<json>& members)
{
    constexpr float kDelay = 2;
    constexpr int kFaces = 7;
    if (members.empty())
        return;
    const json answer{{"contentType", Platform::Emotion},
                      {"from", members[size_t(Random::whole(0, int(members.size()) - 1))]},
                      {"content", std::to_string(Random::whole(1, kFaces))}};
    delayCallBack(AppBase::getRunningScene(), kDelay, [answer] { IMonMsg(answer); });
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
        answerMessage(toList(decodedJson(fieldOf(values, "members"))));
    auto answer = answers().find(call.method());
    if (callback && answer != answers().end())
        callback(answer->second());
    return true;
}
