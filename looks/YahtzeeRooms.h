#pragma once

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/utils/models/UserData.h"
#include "looks/Room.h"

namespace yahtzee {

constexpr long long kMe = 7001, kOther = 7002;

/// The server's first message about a room.
inline RoomInfo makeRoomInfo(RoomKind kind = RoomKind::Ranked)
{
    RoomInfo info;
    info.entry_id = info.room_id = 204817;
    info.hid = kind == RoomKind::Stage ? CampaignHall : kind == RoomKind::Ranked ? RankedHall : FriendsHall;
    info.mode = kind == RoomKind::Challenge ? 2 : kind == RoomKind::Answer ? 3 : 1;
    info.ante = 500;
    info.state = 1;
    info.creatorId = kMe;
    PlayerRow me, other;
    me.playerId = kMe;
    me.nickname = "Layla";
    me.seat = 1;
    me.petId = 5001;
    me.skinId = 2001;
    me.icon = "fox.png";
    other.playerId = kOther;
    other.nickname = "سلمان";
    other.seat = 2;
    other.petId = 5026;
    other.skinId = 2007;
    other.icon = "lion.png";
    if (kind == RoomKind::Stage) {
        info.stage = 9;
        other.petId = 5033;
    }
    info.players = {me, other};
    return info;
}

/// The server's message about a room in the middle of a match.
inline RoomInfo makeMiddle(RoomKind kind = RoomKind::Ranked)
{
    RoomInfo info = makeRoomInfo(kind);
    info.operatorId = kMe;
    info.players[0].boxes = {3, -1, 9, 12, -1, -1, 22, -1, 25, 30, -1, -1, -1};
    info.players[0].total = 101;
    info.players[1].boxes = {-1, 6, -1, 16, 10, 18, -1, -1, 25, -1, -1, -1, 21};
    info.players[1].total = 96;
    return info;
}

/// Logs the player in, and makes a room that has received no message yet.
inline GameUser& openRoom()
{
    Platform::gameId = GAME_YAHTZEE_ID;
    app->userData = std::make_unique<UserData>(kMe, 42, "session");
    app->userData->setGold(48200);
    app->userData->setDiamonds(1250);
    giveFace(kMe, "fox");
    giveFace(kOther, "lion");
    auto room = std::make_shared<GameUser>(kMe, 42, "session");
    app->gameUser = room;
    return *room;
}

} // namespace yahtzee
