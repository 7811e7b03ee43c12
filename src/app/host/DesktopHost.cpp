#include "app/host/DesktopHost.h"

#include "engine/base/Log.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"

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
    auto answer = answers().find(call.method());
    if (callback && answer != answers().end())
        callback(answer->second());
    return true;
}
