#include "app/product/yahtzee/views/match/RoomTexts.h"

#include "app/Globals.h"
#include "app/MyApp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/product/yahtzee/views/match/Face.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/models/UserData.h"

namespace yahtzee {

namespace {

/// The number of the invitation among the host app's texts.
constexpr const char* kContent = "117";

std::string nameOpponent(const GameUser& room, const char* key)
{
    const PlayerInfo* opponent = room.getOpponent();
    return opponent ? fillMarkers(YahtzeeConfigHelp::getTip(key), {{"NAME", ownWay(opponent->nickname)}}) : "";
}

} // namespace

Invitations::Card invitationTo(const GameUser& room)
{
    return {HostText(kContent).value(room.getAnte()),
            {{"roomId", room.room_id}},
            YahtzeeConfigHelp::getTip("YA_FIGHTING_ERROR")};
}

PrivateRoomTip::Room waitingRoom(const GameUser& room)
{
    const auto tip = [](const char* key) { return YahtzeeConfigHelp::getTip(key); };
    const bool isOwner = room.creatorId == room.playerId || !room.getOpponent();
    PrivateRoomTip::Room shown;
    shown.number = room.room_id;
    shown.caption = tip("YA_ROOM_NO");
    shown.message = isOwner ? "" : tip("YA_GAME_WAIT_TIP");
    shown.invite = isOwner ? tip("YA_INVITE") : "";
    shown.start = isOwner ? tip("YA_FRIENDS_START") : "";
    shown.isReady = room.getOpponent() && !room.awaits<AskStart>();
    return shown;
}

std::string presentText(const GameUser& room)
{
    return nameOpponent(room, "YA_FRIEND_IS_HERE");
}

std::string laterText(const GameUser& room)
{
    return nameOpponent(room, "YA_PLAYS_LATER");
}

std::string nextTryText(const GameUser& room)
{
    const PveStage* stage = YahtzeeConfigHelp::getPveRealmInfoById(room.stage);
    const MyPveInfo& progress = app->userData->of<Account>().progress;
    const auto realm = stage ? progress.find(stage->pveId) : progress.end();
    const long long left = realm == progress.end() ? 0 : realm->second.lockedTime - SERVERTIME;
    const PlayerInfo* pet = room.getOpponent();
    return left > 0 && pet ? fillMarkers(YahtzeeConfigHelp::getTip("YA_PLAYS_AGAIN"),
                                         {{"NAME", playerName(room, *pet)}, {"TIME", serverFormatNumber(left)}})
                           : "";
}

} // namespace yahtzee
