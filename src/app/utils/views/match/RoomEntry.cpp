#include "app/utils/views/match/RoomEntry.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/KW.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/LoginSceneWin.h"
#include "app/utils/views/common/Loading.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/match/PartnerSearch.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"

namespace {

/// An attempt to enter a room. The callbacks of the room keep it.
struct Way {
    RoomEntry entry;
    GameEntryArgs args;
    bool isIn = false;
    bool isTold = false; // whether the server has sent the room's state
};
using WayPtr = std::shared_ptr<Way>;

int refusalsInARow = 0;

void stay(const GameEntryArgs& args)
{
    if (args.cameFrom)
        Platform::gameId = args.cameFrom;
}

void refuse(const Way& way, BaseUser& room, int status)
{
    const RoomEntry& entry = way.entry;
    logLine("the game server refuses the login to room %lld: %d", room.room_id, status);
    RoomEntry::hideWaiting();
    room.line->close();
    if (entry.tryAgain && ++refusalsInARow <= entry.tries && entry.tryAgain(status))
        return;
    refusalsInARow = 0;
    if (way.args.isLogin)
        HttpRpcCode::updatePlayerInfo(); // reads the account anew, since the player's match may have ended
    // The hall leads on to a call that has waited for the end of this match.
    const bool isCalledAway = Call::current.leadsAwayFrom(Game::current());
    if (!app->seats->isLeaving(room))
        entry.refusal.tell(status, isCalledAway ? [] { app->enterHall(); } : entry.onRefused);
    stay(way.args);
}

void open(const WayPtr& way, BaseUser& room)
{
    room.line->hold({}); // from now on, messages wait for the scene, even the answer to another login
    room.viewCallbackList.erase(BaseUser::kRoom);
    RoomEntry::showWaiting();
    GameEntryArgs args = way->args;
    args.entry = std::make_shared<RoomEntry>(way->entry);
    app->enterScene(way->entry.scene, args);
}

void goOn(const WayPtr& way, BaseUser& room)
{
    if (!way->isIn)
        return;
    if (!way->entry.isReady || way->entry.isReady())
        return open(way, room);
    if (!way->isTold)
        return; // waits for the room's state, which may say that the others are already there
    if (way->entry.giveUp)
        PartnerSearch::show(way->entry.giveUp);
    notify(way->entry.onWaiting);
}

void connect(const WayPtr& way, BaseUser& room)
{
    const RoomEntry& entry = way->entry;
    std::set<int> heard = entry.heard;
    heard.insert(entry.answer);
    room.registerViewCallback(entry.answer, [way, &room](const json& data) {
        const int status = int(toInteger(data, 0));
        if (status)
            return refuse(*way, room, status);
        refusalsInARow = 0;
        way->isIn = true;
        goOn(way, room);
    });
    if (entry.isReady) {
        heard.insert(BaseUser::kRoom);
        room.registerViewCallback(BaseUser::kRoom, [way, &room](const json&) {
            way->isTold = true;
            goOn(way, room);
        });
    }
    room.line->hold(std::move(heard));
    room.line->onConnected([way, &room] {
        if (RoomEntry::stopWithoutSession(room))
            return;
        // After a loss, asks the web server whether another device has taken the seat; but only once while the game
        // server says nothing.
        if (room.getProgress() != BaseUser::Progress::Unknown || room.logins() == 1)
            HttpRpcCode::updatePlayerInfo();
        if (!way->entry.isWaitShown)
            RoomEntry::showWaiting();
        room.logIn(false);
    });
    if (entry.giveUp && entry.waitsAtOnce)
        PartnerSearch::show(entry.giveUp);
    else if (!entry.isWaitShown)
        RoomEntry::showWaiting();
    room.line->connect(way->args.url, way->args.port);
}

} // namespace

void RoomEntry::enter(GameEntryArgs args) const
{
    args.url.erase(0, args.url.find_first_not_of(' '));
    args.url.erase(args.url.find_last_not_of(' ') + 1);
    if (!app->gameUser || args.url.empty() || args.port <= 0) {
        const auto leave = goBack ? goBack : [] { app->enterHall(); };
        AlertView::show({Game::current().text(refusal.title), Game::current().text(noServer), leave},
                        AppBase::getRunningScene() ? noServerAlert : AlertView::Message);
        return stay(args);
    }
    Game::current().readMatchAhead(); // a player who is led back to a match has not loaded its pictures yet
    app->seats->take(app->gameUser, args);
    connect(std::make_shared<Way>(Way{*this, std::move(args)}), *app->gameUser);
}

Node* RoomEntry::Refusal::tell(int status, std::function<void()> onRead) const
{
    const auto text = texts.find(status);
    if (text == texts.end() && title.empty())
        return nullptr;
    const Game& game = Game::current();
    return AlertView::show({game.text(title), text == texts.end() ? "" : game.text(text->second), goOn ? goOn : onRead},
                           alert);
}

bool RoomEntry::stopWithoutSession(BaseUser& room)
{
    if (!app->userData || !app->userData->hasEnded)
        return false;
    room.line->pause();
    hideWaiting(); // the paused line would never remove the notice that it is lost
    const ViewBase* scene = AppBase::getRunningScene();
    if (scene && !scene->httpNetErrorAlert && !dynamic_cast<const LoginSceneWin*>(scene))
        NetworkNotice::askForLogin();
    return true;
}

void RoomEntry::showWaiting()
{
    NetworkNotice::await();
}

void RoomEntry::hideWaiting()
{
    NetworkNotice::hide();
    if (ViewBase* scene = AppBase::getRunningScene())
        KW::remove(scene->network_loading);
}
