#include "app/product/ludo/common/LudoEntries.h"

#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/common/TallLayout.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"

namespace ludo {

namespace {

RoomEntry makeEntry()
{
    RoomEntry entry{"ludo/views/TolvaneGameScene"};
    entry.data = [](bool isBack) {
        return RoomEntry::roomLogin(isBack, isBack ? json{Platform::longitude, Platform::latitude} : json::array());
    };
    entry.refusal.texts = {
        {1, "LOGIN_FAULT_NOT_ROOM"}, {2, "NOT_ENOUGH_COINS"},  {3, "LOGIN_HAD_PLAY"},  {4, "COMMON_NOT_DIAMONDS"},
        {5, "LOGIN_IN_ROOM"},        {6, "LOGIN_FULL_PLAYER"}, {9, "LOGIN_FREE_ROOM"},
    };
    entry.refusalBack = entry.refusal;
    return entry;
}

void enter(const RoomEntry& entry, const GameEntryArgs& args)
{
    LayoutFile::readAhead(matchLayout());
    entry.enter(args);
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

void refuseTeam(const TeamEntry& team)
{
    app->gameUser->line->close();
    AlertView::show({"", LudoConfigHelp::getTip("LOGIN_FAULT_NOT_ROOM")}, AlertView::Toast);
    notify(team.refused);
}

/// A match that has begun without him, though with his stake.
void findMatch()
{
    constexpr float kBetweenQuestions = 3;
    const auto found = [](const std::string& url, int port, int hid) {
        GameEntryArgs args;
        args.url = url;
        args.port = port;
        args.hid = hid;
        enterRoom(args);
    };
    const auto none = [](long long code) {
        if (code)
            sayClosed();
        else
            delayCallBack(AppBase::getRunningScene(), kBetweenQuestions, whileAlive(app->gameUser.get(), findMatch));
    };
    HttpRpcCode::rpcFindMatch(found, whileAlive(app->gameUser.get(), none));
}

} // namespace

void enterOffline(const std::string& room, bool isGuide)
{
    constexpr int kPassAndPlayRoom = 999999;
    GameEntryArgs args;
    args.hid = PassAndPlay;
    args.isGuide = isGuide;
    args.own = OfflineEntry{room};
    if (BaseUser* model = createPlayerObj(GAME_LUDO_ID_OFFLINE)) {
        model->room_id = kPassAndPlayRoom;
        model->setRoomType(PassAndPlay);
        app->enterMatch(GAME_LUDO_ID_OFFLINE, args);
    }
}

void enterRoom(const GameEntryArgs& args)
{
    enter(makeEntry(), args);
}

void enterTeam(const GameEntryArgs& args)
{
    RoomEntry entry = makeEntry();
    entry.refusal.alert = AlertView::Toast;
    entry.login = AskForTeam::command;
    entry.data = [team = args.teamId, toMatch = entry.data](bool isBack) {
        if (!isBack)
            return json{team, app->gameUser->playerId};
        json login = toMatch(isBack);
        if (login.is_null()) // the line was lost before the match had told its number
            findMatch();
        return login;
    };
    entry.onRefused = args.get<TeamEntry>().refused;
    entry.heard = {TeamEntered::command, TeamLeft::command};
    if (const std::shared_ptr<BaseUser> room = app->gameUser) {
        room->registerViewCallback(TeamLeft::command, [line = room->line](const json& data) {
            if (toInteger(data, 0) == 0)
                line->close();
        });
        room->registerViewCallback(
            TeamEntered::command, [team = args.get<TeamEntry>(), wasIn = std::make_shared<bool>()](const json& data) {
                const bool isIn = toInteger(data, 0) == 0;
                dynamic_cast<GameUser&>(*app->gameUser).isInTeam = isIn;
                if (!isIn || !team.isJoin) // who has joined a team waits for the match
                    RoomEntry::hideWaiting();
                if (isIn)
                    notify(team.callback);
                else if (*wasIn) // his line was lost, and meanwhile the team has gone to its match
                    findMatch();
                else
                    refuseTeam(team);
                *wasIn = isIn;
            });
    }
    enter(entry, args);
}

} // namespace ludo
