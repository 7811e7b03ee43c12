#include "app/product/baloot/views/BalootGameScene.h"

#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/table/TableButtons.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/SoundType.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/Pastimes.h"
#include "app/utils/views/guide/GuideController.h"
#include "app/utils/views/lobby/Profile.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/match/PrivateRoomTip.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sheets.h"

#include <stdexcept>

namespace baloot {

namespace {

enum { kProfileZ = 121, kQuestionZ = 125, kStoreZ = 300 };

/// Seconds before a hint covers a view that has just opened.
constexpr float kToLook = 2.5f;
constexpr const char* kLaterSheets = "baloot_sd/baloot_popup baloot_sd/baloot_light common/com_chat common/gift "
                                     "common/gift_effects baloot_sd/baloot_face baloot_sd/baloot_result "
                                     "baloot_sd/effects baloot_sd/baloot_language/*/baloot_hall_language";

} // namespace

BalootGameScene::BalootGameScene(const GameEntryArgs& args, std::string name)
    : MatchOf(args, std::move(name)), invitations_(*this, *room_, [room = room_]() -> Invitations::Card {
          return {HostText("104").value(room->getAnte()),
                  {{"targetId", room->playerId}, {"hid", room->room_type}, {"roomId", room->room_id}},
                  BalootConfigHelp::getTip("BALOOT_FIGHTING_ERROR")};
      })
{
}

BalootGameScene::~BalootGameScene() = default;

void BalootGameScene::onEnter()
{
    Sheets::readAhead(kLaterSheets);
    room_->endSearch();
    initView();
    initSeats();
    listenToRoom();
    listenToClient();
    begin();
    showBalances();
    refreshPrivateRoom();
    delayCallBack(this, 0.5f, [this] { invitations_.challenge(); });
    addSystemLogLudo();
}

void BalootGameScene::initView()
{
    layout_ = add(Layout::loadLayer("layout/baloot/Scene_Baloot_Game_Scene.csb"));
    if (app->userData->getIsCorban())
        decorate();
    score_ = std::make_unique<ScorePanel>(*layout_);
    trick_ = std::make_unique<Trick>(part("deskCont"));
    deck_ = std::make_unique<Deck>(part("operator"));
    part("tip").moveTo(*this);
    for (const auto& [name, page] : {std::pair("gold_bg", Store::Gold), std::pair("diamonds_bg", Store::Diamonds)})
        addClickEventListener(&part(name), [this, page = page] { Store::open(*this, page, kStoreZ); });
}

void BalootGameScene::initSeats()
{
    for (int viewSeat = 1; viewSeat <= 4; ++viewSeat) {
        auto& seat = seats_[size_t(viewSeat - 1)] = std::make_unique<Seat>(*layout_, viewSeat);
        seat->onHead = [this, viewSeat] { onHead(*seatAt(viewSeat).player); };
        seat->onGift = [this, viewSeat] {
            buttons_->closePanels();
            chooseGift(seatAt(viewSeat).player->playerId);
        };
    }
    seatAt(1).onHurry = [this] {
        if (menu_ || room_->playable) // else the player's answer is on its way
            closePastimesInTime(*this);
    };
    seatAt(1).hand.onPlayed = [this](int card) { answer(AskCard{card}); };
    seatAt(1).hand.onRefused = [this](int card) { explainRule(card); };
    part("cards_cont1").setTag(tagOf(CardHint));
    part("trick").setTag(kTrickTag);
    for (const char* own : {"cards_cont1", "node_player_1"})
        part(own).moveTo(*this, kOwnZ);
    raiseOwn(kOwnZ);
    buttons_ = std::make_unique<TableButtons>(*this, *layout_, [this] { askWhetherToLeave(); });
}

void BalootGameScene::decorate()
{
    for (const char* star : {"sign_1", "sign_2", "sign_3", "sign_4"})
        dynamic_cast<Sprite&>(part(star)).setPicture("#baloot_game_bg_zsj_half_moon.png");
    part("sign").setPosition(-10, -30);
    dynamic_cast<Sprite&>(part("sign")).setPicture("#baloot_game_bgzsj_sign.png");
    part("mid").add<Sprite>("#baloot_game_bgzsj_star.png")->setPosition(80, 130);
}

Seat* BalootGameScene::seatOf(long long playerId) const
{
    for (const auto& seat : seats_)
        if (seat->player && seat->player->playerId == playerId)
            return seat.get();
    return nullptr;
}

void BalootGameScene::halt()
{
    closeMenu();
    KW::remove(round_);
    buttons_->closePanels();
    seatAt(1).hand.darken();
    for (const auto& seat : seats_)
        seat->endTurn();
}

void BalootGameScene::tellHall(GameEntryArgs& args)
{
    args.own = HallEntry{isForTournament_};
}

void BalootGameScene::goOnAfter(float seconds, Done done)
{
    if (room_->isReconnection)
        done();
    else
        delayCallBack(this, seconds, std::move(done));
}

void BalootGameScene::askWhetherToLeave()
{
    KW::remove(leaving_);
    const Wish wish = room_->isPrivNoStart() ? Leave : GiveUp;
    auto* question = add(std::make_unique<TableAlert>(leaveQuestion()), kQuestionZ);
    question->setClickHandle([this, wish](int answer) {
        KW::remove(leaving_);
        if (answer == TableAlert::Sure)
            leaveTable(wish);
    });
    prepareLeaveQuestion(*question, wish);
    leaving_ = question;
}

void BalootGameScene::leaveForTournament()
{
    isForTournament_ = true;
    leaveTable(GiveUp);
}

void BalootGameScene::chooseGift(long long receiver)
{
    endHint(GiftHint);
    Node& picker = gifts_.choose(receiver);
    delayCallBack(&picker, kToLook, [this] { offerHint(SendGiftHint); });
    picker.whenLeft([] { GuideController::endStage(SendGiftHint); });
}

MatchGifts::Manner BalootGameScene::giftManner()
{
    MatchGifts::Manner manner;
    manner.seatOf = [this](long long playerId) -> std::optional<MatchGifts::Seat> {
        constexpr float kRise = 100;
        if (const Seat* seat = seatOf(playerId))
            return MatchGifts::Seat{seat->getHeadPosition(), &seat->part("head"), seat->viewSeat == 2,
                                    seat->viewSeat == 3, seat->viewSeat == 3 ? -kRise : kRise};
        return std::nullopt;
    };
    manner.announce = [this](const GivenGift& gift) { room_->ask(AskGift{gift.receiver, gift.giftId, gift.count}); };
    return manner;
}

void BalootGameScene::showBalances()
{
    const long long gold = app->userData->getGold() - room_->stakeToPay();
    part("gold_bg").find<Label>("ttf")->setText(NumberFormatInternational(double(gold)));
    part("diamonds_bg").find<Label>("ttf")->setText(NumberFormatInternational(double(app->userData->getDiamonds())));
}

void BalootGameScene::onHead(const PlayerInfo& player)
{
    buttons_->closePanels();
    endHint(HeadHint);
    if (player.isMine())
        return void(profile_ = Profile::open(*this, kProfileZ));
    Profile* profile = Profile::openOf(
        *this, player.playerId, [this, id = player.playerId] { chooseGift(id); }, kProfileZ);
    profile_ = profile;
    profile->onOpened = [this, profile] {
        friendHintComes_ = delayCallBack(profile, kToLook, [this] { offerHint(FriendHint); });
    };
    profile->onFriendAsked = [this] {
        friendHintComes_.stop();
        endHint(FriendHint);
    };
}

REGISTER_VIEW("app.product.baloot.views.BalootGameScene", BalootGameScene);

} // namespace baloot
