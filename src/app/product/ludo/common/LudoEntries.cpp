#include "app/product/ludo/common/LudoEntries.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Questions.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/base/Errors.h"

namespace ludo {

namespace {

RoomEntry makeEntry()
{
    RoomEntry entry{"ludo/views/TolvaneGameScene"};
    entry.refusal.texts = {
        {1, "LOGIN_FAULT_NOT_ROOM"}, {2, "NOT_ENOUGH_COINS"},  {3, "LOGIN_HAD_PLAY"},  {4, "COMMON_NOT_DIAMONDS"},
        {5, "LOGIN_IN_ROOM"},        {6, "LOGIN_FULL_PLAYER"}, {9, "LOGIN_FREE_ROOM"},
    };
    entry.refusalBack = entry.refusal;
    return entry;
}

void sayClosed()
{
    constexpr int kRoomIsGone = 9;
    app->gameUser->line->close();
    RoomEntry::hideWaiting();
    RoomEntry::Refusal refusal = makeEntry().refusal;
    refusal.alert = AlertView::Toast;
    refusal.tell(kRoomIsGone, [] { app->enterHall(); });
}

/// Leads the player to the hall, where they wait for their team's match: the web server has named the team as a room.
void awaitMatch(GameUser& room, const GameEntryArgs& args)
{
    if (!room.roomPlayers.empty())
        return;
    room.teamId = room.room_id; // otherwise the way back into the team would begin with a farewell to the room
    GameEntryArgs team;
    team.etype = "ludo_team";
    team.url = args.url;
    team.port = args.port;
    team.teamId = room.teamId;
    team.ante = room.getAnte();
    team.playModel = room.getMode();
    app->enterHall(team);
}

void refuseTeam(const TeamEntry& team)
{
    app->gameUser->line->close();
    RoomEntry::hideWaiting();
    AlertView::toast(LudoConfigHelp::getTip("LOGIN_FAULT_NOT_ROOM"));
    notify(team.refused);
}

} // namespace

void enterOffline(const std::string& room, bool isGuide)
{
    constexpr int kPassAndPlayRoom = 999999;
    GameEntryArgs args;
    args.hid = PassAndPlay;
    args.isGuide = isGuide;
    args.own = OfflineEntry{room};
    app->seats->goElsewhere();
    if (BaseUser* model = createPlayerObj(GAME_LUDO_ID_OFFLINE)) {
        model->room_id = kPassAndPlayRoom;
        model->setRoomType(PassAndPlay);
        app->enterMatch(GAME_LUDO_ID_OFFLINE, args);
    }
}

void enterRoom(const GameEntryArgs& args)
{
    if (const auto room = std::dynamic_pointer_cast<GameUser>(app->gameUser); room && args.isLogin)
        room->registerViewCallback(TeamEntered::command,
                                   [args, &room = *room](const json&) { awaitMatch(room, args); });
    makeEntry().enter(args);
}

void enterTeam(const GameEntryArgs& args)
{
    RoomEntry entry = makeEntry();
    entry.refusal.alert = AlertView::Toast;
    const TeamEntry team = args.get<TeamEntry>();
    entry.onRefused = team.refused;
    entry.heard = {TeamEntered::command, TeamLeft::command};
    if (const auto room = std::dynamic_pointer_cast<GameUser>(app->gameUser)) {
        room->teamId = args.teamId;
        room->registerViewCallback(TeamLeft::command, [team](const json& data) { // the player has not asked to leave
            if (toInteger(data, 0) == 0)
                refuseTeam(team);
        });
        const bool comesBack = args.etype == "ludo_team";
        room->registerViewCallback(
            TeamEntered::command, [team, comesBack, wasIn = std::make_shared<bool>()](const json& data) {
                const auto answer = Entries::read<TeamEntered>(data);
                const bool isIn = answer.result == 0;
                RoomEntry::hideWaiting();
                if (isIn)
                    notify(team.entered, answer);
                else if (*wasIn) // the team's match may have begun while the line was lost
                    findMatch();
                else if (comesBack) // the match may have begun before the player was back
                    app->seats->findMatch(whileAlive(app->gameUser.get(), [team] { refuseTeam(team); }));
                else
                    refuseTeam(team);
                *wasIn = isIn;
            });
    }
    entry.enter(args);
}

void findMatch()
{
    app->seats->findMatch(whileAlive(app->gameUser.get(), sayClosed));
}

} // namespace ludo
