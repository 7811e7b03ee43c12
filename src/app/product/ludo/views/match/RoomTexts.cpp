#include "app/product/ludo/views/match/RoomTexts.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/models/UserData.h"

namespace ludo {

namespace {

/// Numbers of texts that the host app keeps.
constexpr const char* kContent = "110";
constexpr const char* kRoomText = "115";
constexpr const char* kTeamRoom = "116";

std::string modeText(Mode mode)
{
    switch (mode) {
    case Master: return "113";
    case Quick: return "114";
    default: return "112";
    }
}

HostText describe(int kind, Mode mode, long long ante)
{
    return HostText(kContent).insert(kind == TeamUp ? kTeamRoom : kRoomText).insert(modeText(mode)).value(ante);
}

} // namespace

Invitations::Card invitationTo(const GameUser& room)
{
    return {describe(room.room_type, room.getMode(), room.getAnte()),
            {{"targetId", room.playerId}, {"hid", room.room_type}, {"roomId", room.room_id}},
            LudoConfigHelp::getTip("LUDO_FIGHTING_ERROR")};
}

Invitations::Card invitationTo(RoomKind kind, long long number, Mode mode, long long ante)
{
    return {describe(kind, mode, ante),
            {{"targetId", app->userData->playerId}, {"hid", int(kind)}, {kind == TeamUp ? "teamId" : "roomId", number}},
            ""};
}

PrivateRoomTip::Room waitingRoom(const GameUser& room)
{
    const auto& tip = LudoConfigHelp::getTip;
    const PlayerInfo* me = room.getMyInfo();
    const bool isOwner = me && me->seatId == 1;
    const size_t players = room.roomPlayers.size();
    PrivateRoomTip::Room shown;
    shown.number = room.room_id;
    shown.caption = tip("TABLE_CODE");
    shown.message = tip(room.hasOwnerLeft ? "HOST_HAS_LEFT"
                        : !isOwner        ? "WAITING_FOR_RED"
                        : room.isTeam     ? "TEAM_UP_GAME_NOTICE"
                                          : "START_GAME_LEAST_MSG");
    if (!room.hasOwnerLeft) // the owner reads it, too, since somebody else may have chosen the fee, and left
        shown.message += "\n" + entryFee(room.getAnte());
    shown.start = isOwner ? tip("START_GAME") : "";
    shown.isReady = (room.isTeam ? players == 4 : players > 1) && !room.awaitsAnswer();
    return shown;
}

} // namespace ludo
