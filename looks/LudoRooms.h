#pragma once

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/utils/models/UserData.h"
#include "looks/Room.h"

namespace ludo {

struct Face {
    long long id;
    const char* name;
    const char* picture;
};
constexpr Face kFaces[] = {
    {7001, "Layla", "fox"}, {7002, "سلمان", "lion"}, {7003, "小明", "panda"}, {7004, "Sir Reginald 🦄", "unicorn"}};

/// The server's first message about a room. The player has the first seat.
inline RoomInfo makeRoomInfo(RoomKind kind = FourPlayers, Mode mode = Classic)
{
    RoomInfo info;
    info.room_id = 204817;
    info.room_type = kind;
    info.room_wanfa = mode;
    info.ante = 500;
    info.playerCount = kind == TwoPlayers ? 2 : 4;
    info.undoPrices = {2, 4, 6, 8};
    info.isTeam = kind == TeamUp;
    info.room_state = kind != PrivateRoom;
    for (const Face& face : kFaces) {
        PlayerRow player;
        player.playerId = face.id;
        player.nickname = face.name;
        player.seat = int(info.players.size()) + 1;
        player.state = 1;
        player.icon = std::string(face.picture) + ".png";
        player.pieceSteps = {-1, -1, -1, -1};
        player.wantsUndo = 1;
        info.players.push_back(player);
    }
    if (kind == TwoPlayers)
        info.players = {info.players[0], info.players[2]};
    return info;
}

/// Logs the player in, and makes a room that has received no message yet.
template <class Room = GameUser> Room& openRoom()
{
    Platform::gameId = GAME_LUDO_ID;
    app->userData = std::make_unique<UserData>(kFaces[0].id, 42, "session");
    app->userData->setGold(48200);
    app->userData->setDiamonds(1250);
    for (const Face& face : kFaces)
        giveFace(face.id, face.picture);
    auto room = std::make_shared<Room>(kFaces[0].id, 42, "session");
    app->gameUser = room;
    return *room;
}

inline ResultRow makeResultRow(int player, int place, long long coins)
{
    ResultRow row;
    row.player_id = kFaces[player].id;
    row.playerName = kFaces[player].name;
    row.idx = place;
    row.count = coins;
    row.kill = 7 - place;
    row.killed = place + 1;
    row.time = 725;
    row.exp = 40;
    return row;
}

inline Result makeResult(bool won)
{
    Result end;
    end.resultType = won;
    end.ranking = {{makeResultRow(1, won ? 2 : 1, won ? 500 : 1500), makeResultRow(0, won ? 1 : 4, won ? 1500 : 0),
                    makeResultRow(3, 3, 0), makeResultRow(2, won ? 4 : 2, won ? 0 : 500)}};
    return end;
}

/// The result of a match for two or three.
inline Result makeSmallResult(int players, bool won)
{
    Result end;
    end.resultType = won;
    end.ranking = {{makeResultRow(0, won ? 1 : players, won ? 1500 : 0)}};
    for (int i = 1; i < players; ++i)
        end.ranking[0].push_back(makeResultRow(i + 1, won ? i + 1 : i, !won && i == 1 ? 1500 : 0));
    return end;
}

inline Result makeTeamResult(bool won)
{
    Result end;
    end.resultType = won;
    end.isTeam = true;
    const int winner = won ? 0 : 1;
    end.ranking = {{makeResultRow(winner, 1, 1000), makeResultRow(winner + 2, 2, 1000)},
                   {makeResultRow(1 - winner, 3, 0), makeResultRow(3 - winner, 4, 0)}};
    return end;
}

} // namespace ludo
