#include "app/product/ludo/common/AppEnterGameScene.h"

#include "app/GlobalFun.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/common/MatchSheets.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/LudoRoomCommands.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/TcpFrame.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/Loading.h"
#include "engine/base/Errors.h"

#include <map>

namespace ludo {

namespace {

GameUser* room()
{
    return dynamic_cast<GameUser*>(app->gameUser.get());
}

// ---- The waiting view

void showWaiting()
{
    ViewBase* scene = AppBase::getRunningScene();
    if (scene && !scene->network_loading)
        scene->network_loading = Loading::show();
}

void hideWaiting()
{
    if (ViewBase* scene = AppBase::getRunningScene(); scene && scene->network_loading)
        scene->network_loading->remove();
}

// ---- The answer to the login

/// Opens the match, or stays and says why.
void onLogin(const GameEntryArgs& args, AlertView::Type refusal)
{
    const int status = room()->login_state;
    if (status == 0) {
        room()->line->hold(); // what follows waits for the scene
        // While it loads, a lost line comes back and logs in once more.
        room()->registerViewCallback(TcpFrame::Login, [=](const json&) {
            if (room()->login_state != 0)
                onLogin(args, refusal);
        });
        app->enterScene("ludo/views/TolvaneGameScene", args);
        return;
    }
    hideWaiting();
    room()->line->close();
    if (const std::string text = AppEnterGameScene::getLoginTip(status); !text.empty())
        AlertView::show({"", text}, refusal);
}

// ---- Connecting

void sendRoomLogin()
{
    showWaiting();
    const GameUser* model = room();
    if (!model || model->room_id <= 0 || model->playerId <= 0)
        return;
    const int challenge = std::exchange(app->userData->isWarWithFriends, 0);
    model->line->send(TcpFrame::Login, {model->sessionId, model->room_id, model->playerId, model->aid, challenge});
}

void connect(const GameEntryArgs& args, std::function<void()> onConnected)
{
    for (const char* sheet : kMatchSheets)
        GlobalFun::loadAhead(sheet);
    room()->line->onConnected(std::move(onConnected));
    room()->line->connect(args.url, args.port);
}

/// Calls back with the server's address as this device reaches it.
void prepare(GameEntryArgs args, std::function<void(const GameEntryArgs&)> enter)
{
    args.url.erase(0, args.url.find_first_not_of(' '));
    args.url.erase(args.url.find_last_not_of(' ') + 1);
    if (args.url.empty() || args.port <= 0) {
        AlertView::Args alert{"", LudoConfigHelp::getTip("SESSION_ERROR"), [] { app->enterHall(); }};
        AlertView::show(alert, AlertView::Question);
        return;
    }
    Platform::getipv6host(args.url, args.port, [args, enter](const std::string& host) {
        GameEntryArgs reachable = args;
        reachable.url = host;
        if (room())
            enter(reachable);
    });
}

void enterRoom(const GameEntryArgs& args)
{
    room()->line->hold();
    room()->registerViewCallback(TcpFrame::Login, [args](const json&) { onLogin(args, AlertView::Message); });
    connect(args, sendRoomLogin);
}

void enterTeam(const GameEntryArgs& args)
{
    room()->registerViewCallback(LudoRoomCommands::TeamLeft, [](const json& data) {
        if (toInteger(data, 0) == 0)
            room()->line->close();
    });
    room()->registerViewCallback(LudoRoomCommands::TeamLoginResult, [args](const json& data) {
        const bool isIn = toInteger(data, 0) == 0;
        const auto team = args.get<TeamEntry>();
        if (!isIn || !team.isJoin) // who has joined a team waits for the match
            hideWaiting();
        if (isIn)
            notify(team.callback);
    });
    room()->registerViewCallback(TcpFrame::Login, [args](const json&) {
        if (room()->login_state == 0)
            showWaiting();
        onLogin(args, AlertView::Toast);
    });
    connect(args, [args] {
        hideWaiting();
        showWaiting();
        room()->line->send(LudoRoomCommands::TeamLogin, {args.teamId, room()->playerId});
    });
}

} // namespace

std::string AppEnterGameScene::getLoginTip(int status)
{
    static const std::map<int, const char*> keys{
        {1, "LOGIN_FAULT_NOT_ROOM"}, {2, "NOT_ENOUGH_COINS"},  {3, "LOGIN_HAD_PLAY"},  {4, "COMMON_NOT_DIAMONDS"},
        {5, "LOGIN_IN_ROOM"},        {6, "LOGIN_FULL_PLAYER"}, {9, "LOGIN_FREE_ROOM"},
    };
    auto found = keys.find(status);
    return found == keys.end() ? "" : LudoConfigHelp::getTip(found->second);
}

void AppEnterGameScene::gotoRoomScene(const GameEntryArgs& args)
{
    prepare(args, enterRoom);
}

void AppEnterGameScene::gotoRoomTeamScene(const GameEntryArgs& args)
{
    prepare(args, enterTeam);
}

} // namespace ludo
