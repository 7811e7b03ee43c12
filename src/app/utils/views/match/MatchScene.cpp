#include "app/utils/views/match/MatchScene.h"

#include "app/Game.h"
#include "app/HostNews.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ScreenLog.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/seats/Seats.h"
#include "app/utils/views/common/NetworkNotice.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/base/Log.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

namespace {

constexpr int kStoreZ = 300;

/// Loads the fonts for names in other scripts. Otherwise, the first such name would hold up a frame of the match.
void findFontsOfNames()
{
    for (const char* font : {"", "fonts/bold.ttf"})
        Label("A \u0623 \u4e2d \u0905", 20, font).size();
}

void addAwayButton(Node& scene)
{
    constexpr int kOverLog = 2330;
    auto* button = scene.add(std::make_unique<Label>("AWAY", 28), kOverLog);
    button->setName("btn_away");
    button->setPosition(60, Stage::get().size().height * 0.7f);
    addClickEventListener(button, [isAway = false]() mutable {
        isAway = !isAway;
        isAway ? qelGlobalfunctionOnPause() : qelGlobalfunctionOnResume();
    });
}

void paint(const Node& question, const char* button, const std::string& paint, Color edge)
{
    constexpr float kOutline = 4;
    auto* painted = question.find<Button>(button);
    painted->setPicture("#kit_btn_" + paint + ".png");
    painted->setPressedPicture("#kit_btn_" + paint + "_pressed.png");
    painted->title().setOutline(edge, kOutline);
}

/// Makes YES the red button and NO the green one.
void warn(const Node& question)
{
    paint(question, "btn_sure", "red", {163, 20, 44});
    paint(question, "btn_cancel", "green", {15, 122, 59});
}

} // namespace

MatchScene::MatchScene(const GameEntryArgs& args, std::string name)
    : ViewBase(std::move(name)), args_(args), entry_(args.entry ? args.entry : std::make_shared<RoomEntry>())
{
    findFontsOfNames();
    Puppet::loadInBackground(Game::current().waiting.toy, [](bool) {}); // so that the waiting view can open at once
}

void MatchScene::joinRoom()
{
    if (ScreenLog::isOn && Platform::isDesktop())
        addAwayButton(*this);
    room().addEventListener(BaseUser::OUT_OF_STEP, *this, [this](const Event&) { halt(); });
    room().registerViewCallback(entry_->answer, whileAlive(this, [this](const json& data) { checkLoginState(data); }));
    room().line->onConnected(whileAlive(this, [this] { logIn(); }));
    if (!room().roomPlayers.empty())
        showRoom();
    every(1, [this] { heedSilence(); });
    room().line->release();
}

/// Asks a server that says nothing during a match whether it is still there, and connects anew without an answer: the
/// next turn may be the player's. The line's own heartbeats would take half a minute or more.
void MatchScene::heedSilence()
{
    constexpr double kQuiet = 5, kDead = 10;
    if (!room().line->isOpen() || room().getProgress() != BaseUser::Progress::Running)
        return;
    if (const double silence = room().line->silence(); silence > kDead + room().line->lastAnswerTime())
        room().resync("the server is silent");
    else if (silence > kQuiet)
        room().line->beat();
}

void MatchScene::logIn()
{
    if (isOut()) {
        room().line->close();
        // While a result shows, or messages wait to be played, the player stays: the scene leads them out afterwards.
        if (!room().isOver() && !room().queue.size())
            goOut();
        return;
    }
    if (RoomEntry::stopWithoutSession(room()))
        return;
    room().stopPlaying();
    if (!room().logIn(true))
        onNoLogin();
}

void MatchScene::checkLoginState(const json& data)
{
    KW::remove(network_loading);
    const int status = int(toInteger(data, 0));
    if (!status)
        return HttpRpcCode::updatePlayerInfo(); // reads the balance, since the match may have taken the stake
    logLine("the game server refuses the way back to room %lld: %d", room().room_id, status);
    room().line->close();
    onceRead([this, status] { isLeaving() ? leadOut() : explainRefusal(status); });
}

/// Tells the player of the refusal, unless the web server says that they have logged in elsewhere: game servers refuse
/// an old session as if the room were gone. Until then, the waiting view covers the room, where nothing works any more.
void MatchScene::explainRefusal(int status)
{
    constexpr float kPatience = 2; // seconds; a later answer takes the notice of the refusal away
    RoomEntry::showWaiting();
    const std::function<void(long long)> tell =
        whileAlive(this, [this, status, isTold = std::make_shared<bool>()](long long code) {
            const bool isFirst = !std::exchange(*isTold, true);
            if (isFirst)
                RoomEntry::hideWaiting();
            if (code == Http::kSessionEnded)
                KW::remove(refusal_);
            else if (isFirst)
                tellRefusal(status);
        });
    HttpRpcCode::updatePlayerInfo(nullptr, tell);
    delayCallBack(this, kPatience, [tell] { tell(0); });
}

void MatchScene::tellRefusal(int status)
{
    constexpr int kRoomIsGone = 9;
    RoomEntry::Refusal refusal = refusalBack();
    if (status == kRoomIsGone && refusal.title.empty()) {
        if (room().isPlaying() && !room().isMatch)
            refusal.texts[status] = "MATCH_END_MISSED";
        else
            refusal.alert = AlertView::Toast;
    }
    KW::remove(refusal_);
    refusal_ = refusal.tell(status, [this] { leadOut(); });
    if (!refusal_)
        leadOut();
}

void MatchScene::qelGlobalfunctionOnPause()
{
    if (!isOnline() || room().isOver())
        return; // the scene needs no server: it just goes on when the player is back
    halt();
    room().line->pause();
}

void MatchScene::qelGlobalOnNetworkStateChanged(int state)
{
    if (!isOnline())
        return;
    if (state == 0 && !room().isOver()) {
        NetworkNotice::show();
        doubtNotice();
    }
    if (state != 1)
        return;
    NetworkNotice::hide();
    if (Game::current().line.heedsHost)
        qelGlobalfunctionOnResume();
    else
        room().line->check(whileAlive(this, [this] { room().resync("the network has changed"); }));
}

/// Removes the notice if the server still answers some seconds later. When a phone goes over to another network, its
/// host app may speak of the lost one last.
void MatchScene::doubtNotice()
{
    constexpr float kPause = 2;
    const auto look = [this, beat = 0]() mutable {
        if (!beat)
            beat = room().line->beat();
        else if (room().line->isOpen() && room().line->isAnswered(beat))
            NetworkNotice::hide();
    };
    if (network_loading)
        network_loading->every(kPause, whileAlive(this, look));
}

// ---- The way out

bool MatchScene::isLeaving() const
{
    return app->seats->isLeaving(room());
}

/// Leaves the room. If the match has its result before the player is out, they stay to read it.
void MatchScene::leave(Wish wish)
{
    constexpr float kPatience = 3;
    app->seats->leave(room(), wish);
    const auto goUnheard = [this] {
        if (isLeaving() && !room().isOver())
            leadOut();
    };
    const bool isAnswered = room().getProgress() == BaseUser::Progress::Gone;
    if (room().line->isOpen() && room().getFarewell() && !isAnswered)
        delayCallBack(this, kPatience, [this, goUnheard] { onceRead(goUnheard); });
    else
        onceRead(goUnheard);
}

void MatchScene::leaveForCall()
{
    leave(Leave);
}

void MatchScene::closeResult()
{
    KW::remove(shownResult());
}

bool MatchScene::isResultNew() const
{
    constexpr double kRead = 5;
    return (room().isOver() || shownResult()) && room().queue.restsFor() < kRead;
}

void MatchScene::prepareLeaveQuestion(Node& question, Wish wish)
{
    if (wish == GiveUp)
        warn(question);
    constexpr float kLook = 0.1f;
    using Progress = BaseUser::Progress;
    const auto look = [this, &question, wish, hasRun = false]() mutable {
        const Progress progress = room().getProgress();
        const bool isOver = progress == Progress::Gone || (hasRun && progress == Progress::Waiting);
        hasRun |= progress == Progress::Running;
        if (isOver || (hasRun && wish == Leave))
            question.remove();
    };
    question.every(kLook, whileAlive(this, look));
}

void MatchScene::onceRead(std::function<void()> goOn)
{
    if (Node* result = shownResult())
        result->whenLeft([this, goOn = std::move(goOn)] { delayCallBack(this, 0, goOn); });
    else
        goOn();
}

void MatchScene::goOut(bool wasRemoved)
{
    constexpr float kResultFollows = 0.3f;
    delayCallBack(this, room().getRoomState() ? kResultFollows : 0, [this, wasRemoved] {
        room().line->close();
        if (!room().isOver())
            enterHall(wasRemoved && !isLeaving());
    });
}

void MatchScene::enterHall(bool wasRemoved)
{
    GameEntryArgs args;
    args.isInGame = true;
    args.isLeft = wasRemoved;
    tellHall(args);
    app->enterHall(args);
}

void MatchScene::onExit()
{
    room().setReconnection(false);
    if (app && app->seats->hide(room()))
        return;
    room().line->close();
    room().roomClear();
}

// ---- The store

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
