#include "app/utils/views/lobby/HallScene.h"

#include "app/Call.h"
#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

#include <algorithm>

namespace {

constexpr float kBeforeTable = 0.1f, kBeforeBattle = 0.2f;
constexpr float kBetweenNews = 0.3f;

} // namespace

HallScene::HallScene(std::string name, GameEntryArgs args, bool showsWait)
    : ViewBase(std::move(name)), args_(std::move(args)), gameId_(Platform::gameId)
{
    if (app->guide && app->guide->gameId != Platform::gameId)
        app->guide.reset();
    const bool leadsOn = !args_.url.empty();
    if (!showsWait && !leadsOn)
        app->seats->goElsewhere();
}

/// Leads the player on, unless they have come for the hall itself. A match or friends interrupt a tutorial.
HallScene::Bound HallScene::sendOn()
{
    const Game& game = Game::current();
    if (args_.etype == game.name) {
        app->enterMatch(game.id, args_);
        return Bound::Match;
    }
    if (args_.etype.empty() && Call::current.leadsAwayFrom(game)) {
        joinSoon([] { Call::followPostponed(); });
        return Bound::Table;
    }
    if (!args_.etype.empty() && args_.etype == game.login.privateRoom) {
        Call::current.roomId = 0;
        joinSoon([this] { joinRoom(args_.roomId); });
        return Bound::Table;
    }
    if (Call::isBattleDue()) {
        settingOut_ = delayCallBack(this, kBeforeBattle, [this] { followBattle(); });
        return GuideController::isLearning() ? Bound::Table : Bound::Hall;
    }
    if (!followLink() && args_.isLeft)
        delayCallBack(this, kBeforeBattle, [&game] {
            AlertView::show({game.text("PROMPT"), game.text(game.lobby.removed)}, AlertView::Message);
        });
    return Bound::Hall;
}

void HallScene::joinSoon(std::function<void()> join)
{
    settingOut_ = delayCallBack(this, kBeforeTable, std::move(join));
}

void HallScene::joinRoom(long long roomId)
{
    HttpRpcCode::rpcJoinPrivateRoom(roomId, whileAlive(this, [this] { onNotEnoughCoinsHandle(); }));
}

void HallScene::followBattle()
{
    if (!Call::isBattleDue())
        return;
    const long long roomId = std::exchange(Call::current.roomId, 0);
    if (!roomId)
        return openBattle();
    Call::endBattle();
    joinRoom(roomId);
}

bool HallScene::followLink()
{
    const auto all = links();
    const auto link = all.find(Call::current.link);
    if (link == all.end() || !mayFollowLinks())
        return false;
    Call::current.link = 0;
    link->second();
    return true;
}

// ---- News from outside

void HallScene::qelGlobalfunctionOnPause()
{
    app->seats->pause(keepsLine());
}

void HallScene::qelGlobalfunctionOnResume()
{
    HttpRpcCode::updatePlayerInfo(); // the player may have spent gold in the host app
    if (!keepsLine()) {
        NetworkNotice::hide();
        if (auto* league = dynamic_cast<League*>(child(League::kTag)))
            league->refresh();
    }
    app->seats->goOn(keepsLine());
}

void HallScene::qelGlobalOnNetworkStateChanged(int state)
{
    if (state == 1) {
        qelGlobalfunctionOnResume();
    } else if (needsNetwork()) {
        const Ref<Node> before = network_loading;
        NetworkNotice::show();
        if (network_loading != before) // otherwise the notice has been there before, and is being checked
            doubtNotice();
    }
}

/// Goes on without the notice once the web server answers. When a phone goes over to another network, its host app may
/// speak of the lost one last.
void HallScene::doubtNotice()
{
    constexpr float kPause = 2;
    const auto answered = whileAlive(network_loading.get(), [this](long long code) {
        if (code == HttpRequest::kSuccess)
            qelGlobalOnNetworkStateChanged(1);
        else
            doubtNotice();
    });
    delayCallBack(network_loading, kPause, [answered] { HttpRpcCode::updatePlayerInfo(nullptr, answered); });
}

void HallScene::onChargeClickHandle()
{
    Store::open(*this);
}

void HallScene::onNotEnoughCoinsHandle()
{
    Shortage::open(*this);
}

/// Makes this hall's game the current one again, since the player may have tried to enter a match of another game. If
/// the account is another game's, since the hall has only led back to an unfinished match, opens the account's own
/// hall.
void HallScene::onConnectionGivenUp()
{
    Platform::gameId = gameId_;
    if (Call::current.involvesFriends() && Call::followPostponed())
        return;
    if (app->userData->gameId == gameId_ || !Game::find(app->userData->gameId))
        return;
    Call::current.isPostponed = false;
    app->enterHall();
}

// ---- For subclasses to call

void HallScene::fitBar(Node& bar)
{
    constexpr float kDesignWidth = 720;
    const auto fit = [&bar] {
        const float width = Stage::get().size().width;
        const float scale = std::min(width / kDesignWidth, 1.0f);
        bar.setSize({width / scale, bar.size().height});
        bar.setScale(scale);
    };
    fit();
    bar.whenScreenChanges(fit);
}

void HallScene::showOn(std::initializer_list<const char*> events, const std::function<void()>& show)
{
    show();
    for (const char* event : events)
        GameEvent::addEventListener(event, *this, [show](const Event&) { show(); });
}

void HallScene::refreshAccount()
{
    every(kBetweenNews, [this] { tellNews(); });
    if (!args_.isLogin)
        HttpRpcCode::updatePlayerInfo();
}

/// Tells nothing once another scene is about to take this one's place, since the news would go with this hall.
void HallScene::tellNews()
{
    if (AppBase::getRunningScene() != this || Cover::isAnyOpen() || settingOut_.running())
        return;
    if (!args_.isInGame || !celebrateLevel())
        LeagueNotice::open(*this);
}

bool HallScene::celebrateLevel()
{
    if (!std::exchange(app->userData->isLevelUp, false))
        return false;
    LevelUp::open(*this, app->userData->levelBefore);
    return true;
}
