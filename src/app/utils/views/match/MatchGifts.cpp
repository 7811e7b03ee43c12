#include "app/utils/views/match/MatchGifts.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/models/BaseUser.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/AlertView.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "app/utils/views/gift/ChatGiftViewBase.h"
#include "app/utils/views/gift/GiftSheet.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "app/utils/views/gift/SendGiftTipBase.h"
#include "app/utils/views/match/GiftFloat.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace {

constexpr int kPanelZ = 100, kGiftZ = 50;

constexpr float kNoticeGap = 8;
constexpr float kSpeed = 2000; // of a flying gift, in design points a second
constexpr float kFlightToNowhere = 0.5f;
constexpr float kAfterEffect = 0.5f;

struct Flight {
    Ref<Puppet> effect;
    bool arrived = false;

    void open() const
    {
        if (arrived && effect)
            effect->play(1);
    }
};

Vec2 landingPlace(const MatchGifts::Seat& seat, const GiftItem& item, bool mirrored)
{
    const auto [x, y, canMirror, moreY] = item.offset;
    return seat.head + Vec2{float(mirrored ? -x : x), float(y + (seat.isOpposite && !mirrored ? moreY : 0))};
}

} // namespace

Node& MatchGifts::choose(long long receiver)
{
    KW::remove(picker_);
    receiver_ = receiver;
    const auto onChosen = [this, receiver](int giftId, int count) {
        KW::remove(picker_);
        give({app->gameUser->playerId, receiver, giftId, count});
    };
    if (GiftStyle::current().sheetItem.empty())
        picker_ = scene_.add(std::make_unique<ChatGiftViewBase>(receiver, onChosen), kPanelZ);
    else
        picker_ = scene_.add(std::make_unique<GiftSheet>(receiver, onChosen), kPanelZ);
    return *picker_;
}

void MatchGifts::close()
{
    KW::remove(picker_);
}

void MatchGifts::refresh()
{
    if (!app->gameUser->getRoomPlayerInfo(receiver_))
        close();
}

/// Unless `isPaidFirst`, shows the gift and lowers the balances before the host app has answered. The answer then
/// corrects the balances.
void MatchGifts::give(const GivenGift& gift)
{
    const GiftItem* item = GiftStyle::current().find(gift.giftId);
    const BasePlayer* receiver = app->gameUser->getRoomPlayerInfo(gift.receiver);
    if (!item || !receiver) { // the receiver may have left while the player was choosing
        AlertView::toast(clientTexts.get("GIFT_NOT_GIVEN"));
        return;
    }
    if (!GiftStyle::current().isPaidFirst) {
        app->userData->reduceDiamonds((long long)item->price * gift.count);
        app->userData->reduceGold((long long)item->gold * gift.count);
        show(gift);
    }
    Platform::sendPlayerGift(receiver->aid, gift.giftId, gift.count, whileAlive(&scene_, [this, gift] {
                                 manner_.announce(gift);
                                 if (GiftStyle::current().isPaidFirst)
                                     show(gift);
                             }));
}

void MatchGifts::show(const GivenGift& gift)
{
    const bool isMuted = gift.sender != app->gameUser->playerId &&
                         Preferences::flag(Game::current().chat.muted + std::to_string(gift.sender), false);
    const GiftItem* item = GiftStyle::current().find(gift.giftId);
    if (isMuted || !item)
        return;
    if (item->value > 0)
        showNotice(gift, item->name.empty() ? kPanelZ : kGiftZ - 1); // below a gift that flies
    if (!item->name.empty())
        fly(gift, *item);
    else if (!item->amt_icon.empty())
        scene_.add(std::make_unique<GameGiftAnimation>(gift.giftId, gift.count, item), kGiftZ);
}

void MatchGifts::showNotice(const GivenGift& gift, int z)
{
    for (Node* child : scene_.children())
        if (dynamic_cast<SendGiftTipBase*>(child))
            child->run(moveBy(0.3f, {0, child->size().height * child->scale() + kNoticeGap}));
    auto* notice =
        scene_.add(std::make_unique<SendGiftTipBase>(gift.sender, gift.receiver, gift.giftId, gift.count), z);
    const Size screen = Stage::get().size();
    notice->setPosition(screen.width / 2, screen.height * GiftStyle::current().noticeHeight);
}

void MatchGifts::fly(const GivenGift& gift, const GiftItem& item)
{
    const std::optional<Seat> sender = manner_.seatOf(gift.sender), receiver = manner_.seatOf(gift.receiver);
    Vec2 from, to;
    float seconds = kFlightToNowhere;
    auto* sprite = scene_.add(std::make_unique<Sprite>(), kGiftZ);
    if (sender && receiver) {
        const bool mirrored = item.offset[2] == 1 && receiver->isMirrored;
        from = sender->head;
        to = landingPlace(*receiver, item, mirrored);
        seconds = (to - from).length() / kSpeed;
        sprite->setScale(mirrored ? -1 : 1, 1);
    }
    sprite->setPosition(from);

    auto flight = std::make_shared<Flight>();
    CommonAnimation::cartoonPlay(
        sprite, item.name,
        [flight](Puppet& effect) {
            flight->effect = &effect;
            flight->open();
        },
        [=, value = item.value](Puppet&) {
            delayCallBack(sprite, kAfterEffect, [=] {
                sprite->remove();
                showWorth(gift, value);
            });
        },
        1, true);
    sprite->run(sequence(::moveTo(seconds, to), call([flight] {
                             flight->arrived = true;
                             flight->open();
                         })));
}

void MatchGifts::showWorth(const GivenGift& gift, int value)
{
    const std::optional<Seat> receiver = manner_.seatOf(gift.receiver);
    if (receiver && value > 0)
        scene_.add(std::make_unique<GiftFloat>(receiver->head, (long long)value * gift.count, receiver->rise), kGiftZ);
}
