#include "app/utils/views/match/MatchScene.h"

#include "app/utils/common/KW.h"
#include "app/utils/network/NetworkNotice.h"
#include "app/utils/network/TcpFrame.h"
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

MatchScene::MatchScene(std::string name) : ViewBase(std::move(name)), queue([this] { onBacklog(); })
{
    findFontsOfNames();
}

void MatchScene::joinRoom()
{
    app->gameUser->registerViewCallback(TcpFrame::Login,
                                        whileAlive(this, [this](const json& data) { checkLoginState(data); }));
    app->gameUser->line->onConnected(whileAlive(this, [this] { logIn(); }));
    app->gameUser->line->release();
}

void MatchScene::logIn()
{
    KW::remove(network_loading);
    stopPlaying();
    if (app->gameUser->room_id > 0 && app->gameUser->playerId > 0)
        app->gameUser->line->send(TcpFrame::Login, loginData());
}

void MatchScene::checkLoginState(const json& data)
{
    KW::remove(network_loading);
    if (const int status = loginStatus(data))
        onRefused(status);
}

void MatchScene::resync()
{
    if (!isOnline() || isOver())
        return;
    KW::remove(network_loading);
    stopPlaying();
    app->gameUser->line->reconnect();
}

/// When the line is lost, all that has arrived comes at once, and the new login follows anyway.
void MatchScene::onBacklog()
{
    if (isOnline() && app->gameUser->line->isConnected())
        onClientErrorHandle();
}

/// What the players see is old, and so is what they would have seen next. Nobody may answer to it.
void MatchScene::stopPlaying()
{
    app->gameUser->setReconnection(true);
    queue.restart();
    stopSeats();
}

void MatchScene::qelGlobalfunctionOnPause()
{
    if (!isOnline() || isOver())
        return; // what is still being played goes on later
    stopSeats();
    app->gameUser->line->pause();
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
