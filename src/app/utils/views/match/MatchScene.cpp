#include "app/utils/views/match/MatchScene.h"

#include "app/utils/common/KW.h"
#include "app/utils/network/NetworkNotice.h"
#include "engine/nodes/Label.h"

namespace {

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

void MatchScene::onConnectionGivenUp()
{
    GameEntryArgs args;
    args.isInGame = true;
    app->enterHall(args);
}
