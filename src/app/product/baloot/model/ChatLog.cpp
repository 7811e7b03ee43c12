#include "app/product/baloot/model/ChatLog.h"

#include "app/utils/common/JsonValues.h"
#include "engine/io/Preferences.h"

using nlohmann::json;

namespace baloot {

namespace {

constexpr const char* kChatLog = "logBalote";
constexpr size_t kMostLines = 50;

json write(const ChatMessage& line)
{
    return {{"type", line.type}, {"playerId", line.playerId}, {"message", line.message},     {"url", line.url},
            {"moId", line.moId}, {"extend", line.extend},     {"voiceTime", line.voiceTime}, {"to", line.to}};
}

ChatMessage read(const json& line)
{
    const json& seconds = fieldOf(line, "voiceTime");
    return {int(toInteger(line, "type")),
            toInteger(line, "playerId"),
            toText(line, "message"),
            toText(line, "url"),
            toText(line, "moId"),
            toText(line, "extend"),
            seconds.is_number() ? seconds.get<double>() : 0,
            toText(line, "to")};
}

json linesOf(long long roomId)
{
    const json kept = decodedJson(Preferences::text(kChatLog));
    return toInteger(kept, "roomId") == roomId ? fieldOf(kept, "log") : json();
}

} // namespace

std::vector<ChatMessage> ChatLog::getChatLogHandle(long long roomId)
{
    const json lines = linesOf(roomId);
    if (lines.is_null())
        Preferences::setText(kChatLog, "");
    std::vector<ChatMessage> log;
    for (const json& line : toList(lines))
        log.push_back(read(line));
    return log;
}

void ChatLog::addChatLog(const BaseUser& room, const ChatMessage& message)
{
    json lines = linesOf(room.room_id);
    if (lines.is_array()) {
        lines.push_back(write(message));
    } else {
        lines = json::array();
        for (const ChatMessage& line : room.chatList)
            lines.push_back(write(line));
    }
    if (lines.size() > kMostLines)
        lines.erase(lines.begin(), lines.end() - kMostLines);
    Preferences::setText(kChatLog, Json::encode({{"roomId", room.room_id}, {"log", lines}}));
}

} // namespace baloot
