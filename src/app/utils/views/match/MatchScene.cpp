#include "app/utils/views/match/MatchScene.h"

#include "app/Game.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/network/NetworkNotice.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/nodes/Label.h"

namespace {

constexpr int kStoreZ = 300;

/// People write their names in all scripts. Whoever comes first with one would have a frame of the match wait for its
/// font.
void findFontsOfNames()
{
    for (const char* font : {"", "fonts/bold.ttf"})
        Label("A \u0623 \u4e2d \u0905", 20, font).size();
}

} // namespace

MatchScene::MatchScene(std::string name) : ViewBase(std::move(name)), room_(app->gameUser)
{
    findFontsOfNames();
}

void MatchScene::joinRoom()
{
    room_->addEventListener(BaseUser::OUT_OF_STEP, *this, [this](const Event&) {
        KW::remove(network_loading);
        stopSeats();
    });
    room_->registerViewCallback(loginCommand(), whileAlive(this, [this](const json& data) { checkLoginState(data); }));
    room_->line->onConnected(whileAlive(this, [this] { logIn(); }));
    if (!room_->roomPlayers.empty())
        showRoom();
    room_->line->release();
}

void MatchScene::logIn()
{
    room_->stopPlaying();
    if (room_->room_id > 0 && room_->playerId > 0)
        room_->line->send(loginCommand(), loginData());
}

void MatchScene::checkLoginState(const json& data)
{
    KW::remove(network_loading);
    if (const int status = loginStatus(data))
        onRefused(status);
}

void MatchScene::qelGlobalfunctionOnPause()
{
    if (!isOnline() || room_->isOver())
        return; // what is still being played goes on later
    stopSeats();
    room_->line->pause();
}

void MatchScene::qelGlobalOnNetworkStateChanged(int state)
{
    if (!isOnline())
        return;
    if (state == 0)
        NetworkNotice::show();
    else if (state == 1)
        NetworkNotice::hide();
}

// ---- The way out

void MatchScene::leadOut(int status, const std::string& why)
{
    constexpr int kRoomIsGone = 9;
    KW::remove(refusal_);
    if (why.empty())
        return enterHall();
    if (status == kRoomIsGone) {
        AlertView::show({"", why}, AlertView::Toast);
        delayCallBack(this, 1, [this] { enterHall(); });
    } else {
        refusal_ = AlertView::show({"", why, [this] { enterHall(); }}, AlertView::Message);
    }
}

GameEntryArgs MatchScene::hallEntry() const
{
    GameEntryArgs args;
    args.isInGame = true;
    return args;
}

void MatchScene::enterHall(bool isLeft) const
{
    GameEntryArgs args = hallEntry();
    args.isLeft = isLeft;
    app->enterHall(args);
}

void MatchScene::onExit()
{
    room_->setReconnection(false);
    // The launch has led here. Only where the login finds the room, it has to lead back to it.
    if (Platform::extra.is_object() && !Game::current().login.findsRoom)
        Platform::extra.erase("roomId");
    room_->line->close();
    room_->roomClear();
}

// ---- Money

int MatchScene::storePage() const
{
    return Store::Gold;
}

void MatchScene::onChargeClickHandle()
{
    Store::open(*this, storePage(), kStoreZ);
}

void MatchScene::onNotEnoughCoinsHandle()
{
    Shortage::open(*this, Shortage::Gold, kStoreZ);
}

void MatchScene::onNotEnoughDiamondsHandle(bool)
{
    Shortage::open(*this, Shortage::Diamonds, kStoreZ);
}
