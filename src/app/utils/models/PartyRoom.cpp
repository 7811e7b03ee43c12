#include "app/utils/models/PartyRoom.h"

#include "app/Globals.h"

PartyRoom::PartyRoom(long long playerId, long long aid, std::string sessionId, std::shared_ptr<RoomLine> line)
    : RoomOf(playerId, aid, std::move(sessionId), std::move(line))
{
    this->line->onTakingPart(nullptr);
    atOnce<party::EntryId>([this](const party::EntryId& entry) { entry_id = entry.value; });
    atOnce<party::ChatLine>([this](const party::ChatLine& line) {
        ChatMessage message;
        message.playerId = line.playerId;
        message.message = line.text;
        chatList.push_back(message);
    });
    atOnce<party::JudgeLine>();
    atOnce<party::Gift>();
    atOnce<party::StageTime>();
}

json PartyRoom::getLogin(bool isBack) const
{
    return loginToRoom(isBack, json::array({LANGUAGE}));
}

PartyRoom::SeatNews PartyRoom::readSeatNews(int command, const json& data) const
{
    return isOwn<party::PersonLeft>(command, data) ? SeatNews::Out : RoomOf::readSeatNews(command, data);
}

void PartyRoom::takeRoom(const party::RoomHead& head)
{
    entry_id = head.entry_id;
    room_id = head.room_id;
    hid = head.hid;
    room_ante = head.ante;
    room_state = head.room_state;
    operatorId = head.operatorId;
    operatorState = head.operatorState;
    operatorStageLeftTime = head.operatorStageLeftTime;
    operatorStageSumTime = head.operatorStageSumTime;
    newPlayerId_ = head.newPlayerId;
}

void PartyRoom::reset()
{
    for (const auto& [id, player] : roomPlayers)
        getPlayerInfo(id)->resetInfo();
    room_state = operatorState = operatorStageLeftTime = 0;
    operatorId = 0;
}

PartyPlayer* PartyRoom::getViewerInfo(long long id) const
{
    return isSeated(id) ? nullptr : getRoomPlayerInfo(id);
}

PartyPlayer* PartyRoom::getPlayerBySeatId(int seat) const
{
    for (const auto& [id, player] : roomPlayers)
        if (player->seatId == seat)
            return getPlayerInfo(id);
    return nullptr;
}

void PartyRoom::removePlayer(long long id)
{
    if (id != playerId)
        roomPlayers.erase(id);
}
