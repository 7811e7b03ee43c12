#include "app/product/ludo/views/TolvaneGameScene.h"

#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Account.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/common/TallLayout.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/match/LudoPopUpGameView.h"
#include "app/product/ludo/views/match/LudoSelectView.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/match/RoomTexts.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

#include <stdexcept>

namespace ludo {

namespace {

enum { kSelectZ = 10, kWaitingZ = 99 };

constexpr const char* kLaterSheets =
    "common/com_chat common/gift common/gift_effects resources_sd/ludo_result common/lobby";

} // namespace

TolvaneGameScene::TolvaneGameScene(const GameEntryArgs& args, std::string name)
    : MatchOf(args, std::move(name)),
      grids(*room_),
      invitations_(*this, *room_, [room = room_] { return invitationTo(*room); })
{
    if (args.hid)
        app->userData->of<Account>().lastHall = args.hid;
}

TolvaneGameScene::~TolvaneGameScene() = default;

void TolvaneGameScene::onEnter()
{
    initView();
    makeSeats();
    Sheets::readAhead(kLaterSheets);
    begin();
}

void TolvaneGameScene::initView()
{
    if (!room_->isReconnection && isOnline())
        playLudoEffect("sound/ludo/matching_loop.mp3");
    layout_ = add(Layout::loadLayer(matchLayout()));
    if (app->userData->getIsCorban())
        decorate();
    part("ttf_tick_time").setVisible(false);
    part("containt").setVisible(false);
    fitToMatch(part("containt"));
    panels_ = std::make_unique<MatchPanels>(*this, *room_, *layout_);
    panels_->onRules = [this](int page) { Rules::open(*this, page); };
    panels_->showPrizeButton(isOnline() && !waitsForStart());
    addClickEventListener(&part("btn_info"), [this] { openInfo(); });
    addClickEventListener(&part("add"), [this] { onChargeClickHandle(); });
    if (isOnline())
        ludoPopUpGameView_ = add(std::make_unique<LudoPopUpGameView>(), kWaitingZ);
    changeLanguage();
}

void TolvaneGameScene::decorate()
{
    Sheets::use(*this, "resources_sd/ludo_zsj");
    auto& bg = dynamic_cast<Sprite&>(part("bg"));
    const Size size = bg.size();
    bg.setPicture("#ludo_zsj_game_bg.png");
    bg.setSize(size);
    bg.setZ(-2);
    auto* garland = layout_->add(std::make_unique<Sprite>("#ludo_zsj_game.png"), -1);
    garland->setAnchor({0.5f, 1});
    garland->setPosition(layout_->size().width / 2, layout_->size().height);
}

void TolvaneGameScene::makeSeats()
{
    for (int viewSeat = 1; viewSeat <= 4; ++viewSeat) {
        Node& target = part("head_" + std::to_string(viewSeat));
        target.setVisible(isSeatUsed(viewSeat));
        fitToMatch(target);
        if (!target.visible())
            continue;
        seats_[size_t(viewSeat - 1)] = add(makeSeat(target, viewSeat));
    }
}

bool TolvaneGameScene::isSeatUsed(int viewSeat) const
{
    const RoomCard* card = findRoomCard(args_.hid);
    return !card || card->seats > 2 || viewSeat % 2 == 1;
}

std::unique_ptr<PlayerNode> TolvaneGameScene::makeSeat(Node& target, int viewSeat)
{
    return std::make_unique<PlayerNode>(*this, target, viewSeat);
}

void TolvaneGameScene::begin()
{
    listenToRoom();
    joinRoom();
    updateDiamond();
    delayCallBack(this, 0.3f, [this] { invitations_.challenge(); });
}

void TolvaneGameScene::onExit()
{
    MatchScene::onExit();
    for (int seat = 1; seat <= 4; ++seat)
        Puppet::unload(GameAnimation::fileOf(BoardPicture::getArt(seat).animation));
}

PlayerNode* TolvaneGameScene::seatOf(long long playerId) const
{
    for (const Ref<PlayerNode>& seat : seats_)
        if (seat && seat->playerModel && seat->playerModel->playerId == playerId)
            return seat.get();
    return nullptr;
}

void TolvaneGameScene::openPicker(const std::function<Vec2()>& place, const std::vector<int>& values, int seat,
                                  std::function<void(int)> onChosen)
{
    closePicker();
    auto* view = add(std::make_unique<LudoSelectView>(place, values, seat), kSelectZ);
    view->callback = [this, onChosen = std::move(onChosen)](int value) {
        closePicker();
        onChosen(value);
    };
    node_select_card_ = view;
}

void TolvaneGameScene::closePicker()
{
    KW::remove(node_select_card_);
}

void TolvaneGameScene::halt()
{
    closePicker();
    parts_.restart();
    for (const Ref<PlayerNode>& seat : seats_)
        if (seat)
            seat->stop();
}

void TolvaneGameScene::changeLanguage()
{
    panels_->changeLanguage();
    if (privateRoomTip_)
        privateRoomTip_->show(waitingRoom(*room_));
}

void TolvaneGameScene::openProfile(const PlayerInfo& player)
{
    constexpr int kOpposite = 3;
    GuideController::endStage(HeadHint);
    const PlayerNode* seat = seatOf(player.playerId);
    const auto give = [this, receiver = player.playerId] { gifts_.choose(receiver); };
    Profile* profile = Profile::openOf(*this, player.playerId, give);
    profile_ = profile;
    if (!seat || seat->viewSeat != kOpposite)
        return;
    profile->onOpened = [] { GuideController::offerStage(FriendHint); };
    profile->onFriendAsked = [] { GuideController::endStage(FriendHint); };
}

/// Offers a hint, unless something covers the match. To show the hint about undos, closes an open profile first, since
/// an undo is possible only for a moment.
void TolvaneGameScene::offerHint(int hint)
{
    if (hint == UndoHint && !GuideController::isLearning() && !app->userData->isGuideNoForce(hint))
        KW::remove(profile_);
    if (!Cover::isAnyOpen())
        GuideController::offerStage(hint);
}

MatchGifts::Manner TolvaneGameScene::giftManner()
{
    MatchGifts::Manner manner;
    manner.seatOf = [this](long long playerId) -> std::optional<MatchGifts::Seat> {
        if (const PlayerNode* seat = seatOf(playerId))
            return MatchGifts::Seat{seat->getHeadPosition(), seat->getHead(), seat->viewSeat >= 3};
        return std::nullopt;
    };
    manner.announce = [this](const GivenGift& gift) { room_->ask(AskGift{gift.receiver, gift.giftId, gift.count}); };
    return manner;
}

void TolvaneGameScene::onMenuItemClick(const std::string& item)
{
    if (item == "exit")
        return askWhetherToLeave();
    KW::remove(alertExit_);
    alertExit_ = Settings::open(*this);
}

void TolvaneGameScene::updateDiamond()
{
    const long long diamonds = app->userData->getDiamonds();
    const std::optional<long long> before = std::exchange(diamonds_, diamonds);
    if (before == diamonds)
        return;
    auto* count = part("gold_icon").parent()->find<Label>("ttf_count");
    count->setText(NumberFormatInternational(double(diamonds)));
    if (before)
        CommonAnimation::shine(count);
}

void TolvaneGameScene::askWhetherToLeave()
{
    const PlayerInfo* me = room_->getMyInfo();
    if (me && room_->isDone(*me))
        return leave(GiveUp);
    const Wish wish = room_->isPlaying() ? GiveUp : Leave;
    const char* kind = wish == Leave ? "ExitRoomNormal" : room_->isTeam ? "ExitTeamMatch" : "ExitRoom";
    PopUpLudoAlert::ask(*this, alertExit_, kind, [=](int answer) {
        if (answer)
            leave(wish);
    });
    prepareLeaveQuestion(*alertExit_, wish);
}

/// Asks the web server where the team's match is: the line was lost before the server had sent the room.
void TolvaneGameScene::onNoLogin()
{
    findMatch();
}

void TolvaneGameScene::onNotEnoughDiamondsHandle(bool)
{
    PopUpLudoAlert::ask(*this, alertExit_, "NOT_ENOUGH_POTIONS", [this](int answer) {
        if (answer)
            onChargeClickHandle();
    });
}

int TolvaneGameScene::storePage() const
{
    return Store::Diamonds;
}

REGISTER_VIEW("app.product.ludo.views.TolvaneGameScene", TolvaneGameScene);

} // namespace ludo
