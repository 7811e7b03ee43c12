#include "app/utils/models/BaseUser.h"

#include "app/utils/common/Numbers.h"
#include "engine/base/Log.h"

BaseUser::BaseUser(long long playerId, long long aid, std::string sessionId)
    : playerId(playerId), aid(aid), sessionId(std::move(sessionId))
{
}

void BaseUser::setRoomInfo(const nlohmann::json& room)
{
    room_id = toInteger(room, "room_id");
    hid = int(toInteger(room, "hid"));
    room_ante = toInteger(room, "room_ante");
}

void BaseUser::setReciveMessage(const nlohmann::json&)
{
    logLine("not there yet: the chat of a room");
}
