#include "app/Platform.h"

#include "app/host/Host.h"
#include "app/utils/common/Numbers.h"

using nlohmann::json;

namespace {

std::string textOf(const json& record, const char* key)
{
    auto found = record.find(key);
    return found != record.end() && found->is_string() ? found->get<std::string>() : std::string();
}

/// Android answers with JSON text, iOS with the record itself.
json decoded(const json& reply)
{
    return reply.is_string() ? json::parse(reply.get<std::string>(), nullptr, false) : reply;
}

void takeExtra(const json& extra)
{
    Platform::extra = extra;
    if (!extra.is_string() || extra.get<std::string>().empty())
        return;
    json record = decoded(extra);
    Platform::extra = record.is_object() ? record : json("");
    Platform::gameLinkId = int(toInteger(record, "gameLink"));
}

void takeLaunchRecord(const json& info)
{
    Platform::gameId = int(toInteger(info, "gameId"));
    Platform::uid = textOf(info, "uid");
    Platform::sessionId = textOf(info, "session");
    Platform::language = textOf(info, "language");
    Platform::isWarWithFriends = int(toInteger(info, "fighting"));
    if (info.contains("mailCount"))
        Platform::newMailNum = int(toInteger(info, "mailCount"));
    takeExtra(info.value("extra", json("")));
}

} // namespace

std::string Platform::name()
{
    return Host::get().platform();
}

void Platform::init(std::function<void()> onReady)
{
    if (name() == "windows") {
        onReady();
        return;
    }
    Host::get().call(HostCall("getClientInfo").callback([onReady = std::move(onReady)](const json& reply) {
        json info = decoded(reply);
        takeLaunchRecord(info.is_object() ? info : json::object());
        onReady();
    }));
}

void Platform::reset()
{
    gameId = gameLinkId = isWarWithFriends = newMailNum = 0;
    uid = sessionId = "";
    language = "en";
    extra = "";
    latitude = longitude = 0;
}
