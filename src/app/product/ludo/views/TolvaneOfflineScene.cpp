#include "app/product/ludo/views/TolvaneOfflineScene.h"

#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/match/GuidedSeat.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/scene/Stage.h"

#include <stdexcept>

namespace ludo {

namespace {

constexpr float kTipSeconds = 5;
constexpr float kLower = 84;

} // namespace

TolvaneOfflineScene::TolvaneOfflineScene(const GameEntryArgs& args)
    : TolvaneGameScene(args, "TolvaneOfflineScene"), isGuide_(args.isGuide)
{
    const std::string room = args.get<OfflineEntry>().room;
    if (!match().begin(room, isGuide_))
        throw std::invalid_argument("this is no match for one device: " + room);
}

GameUserOffline& TolvaneOfflineScene::match() const
{
    return dynamic_cast<GameUserOffline&>(room());
}

void TolvaneOfflineScene::onEnter()
{
    TolvaneGameScene::onEnter();
    for (const char* name : {"diamonds", "btn_chat", "btn_emoji", "btn_sound"})
        part(name).setVisible(false);
    for (const char* name : {"btn_menu", "btn_info"})
        part(name).setVisible(!isGuide_);
    for (const char* name : {"bg", "table"})
        part(name).setPosition(part(name).position() - Vec2{0, kLower});
}

bool TolvaneOfflineScene::isSeatUsed(int viewSeat) const
{
    return room().getRoomPlayers().count(viewSeat) > 0;
}

std::unique_ptr<PlayerNode> TolvaneOfflineScene::makeSeat(Node& target, int viewSeat)
{
    if (isGuide_)
        return std::make_unique<GuidedSeat>(*this, target, viewSeat);
    return std::make_unique<PlayerOfflineNode>(*this, target, viewSeat);
}

void TolvaneOfflineScene::begin()
{
    listenToRoom();
    match().listen<GameUserOffline::Pause>(*this, [this](const GameUserOffline::Pause& pause, Done done) {
        delayCallBack(this, pause.seconds, std::move(done));
    });
    match().addEventListener(GameUser::MATCH_OVER, *this, [this](const Event&) { KW::remove(alertExit_); });
    showRoom();
    if (!isGuide_)
        showTip();
    match().tellTurn();
}

void TolvaneOfflineScene::showTip()
{
    Node* tip = add(Layout::loadLayer("layout/ludo/Node_Ludo_Offline_Tip.csb"));
    showText(*tip, "Text_1", LudoConfigHelp::getTip("TIPS_REMOVE_PLAYER"));
    delayCallBack(tip, kTipSeconds, [tip] { tip->remove(); });
}

void TolvaneOfflineScene::showDeparture(const PlayerLeft& departure)
{
    seatOf(departure.playerId)->showLeft();
}

void TolvaneOfflineScene::askWhetherToLeave()
{
    if (alertExit_)
        return KW::remove(alertExit_);
    if (room().isOver())
        return;
    if (isGuide_)
        return askWhetherToLeaveLesson();
    PopUpLudoAlert::ask(*this, alertExit_, "SaveQuit", [this](int answer) {
        if (!answer)
            return;
        match().save();
        app->enterHall();
    });
}

/// Asks whether to leave the practice match. The question lies above what the tutorial shows.
void TolvaneOfflineScene::askWhetherToLeaveLesson()
{
    const auto tip = [](const char* key) { return LudoConfigHelp::getTip(key); };
    alertExit_ = AlertView::ask(*this, {tip("EXIT_QUES"), tip("GAME_END_WARN_NORMAL"), [] { app->enterHall(); }});
}

void TolvaneOfflineScene::qelGlobalfunctionOnPause()
{
    if (!isGuide_ && !room().isOver())
        match().save();
}

REGISTER_VIEW("app.product.ludo.views.TolvaneOfflineScene", TolvaneOfflineScene);

} // namespace ludo
