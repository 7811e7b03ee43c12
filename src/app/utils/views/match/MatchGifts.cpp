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
#include "app/utils/views/match/GiftFloat.h"
#include "app/utils/views/match/GiftRibbon.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"

#include <algorithm>

namespace {

constexpr int kPanelZ = 100, kGiftZ = 50;

constexpr float kSpeed = 2000; // of a flying gift, in design points a second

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
    if (isMuted || !item || gift.count < 1)
        return;
    if (item->value <= 0) // a tomato or the like: nothing to tell, and nobody is glad
        return fly(gift, *item);
    const auto same = std::find_if(waiting_.begin(), waiting_.end(), [&](const GivenGift& other) {
        return std::tie(other.sender, other.receiver, other.giftId) ==
               std::tie(gift.sender, gift.receiver, gift.giftId);
    });
    if (same == waiting_.end())
        waiting_.push_back(gift);
    else
        same->count += gift.count;
    if (!pause_.running())
        showNext();
}

/// Shows the gift that has waited longest. The more are waiting, the sooner the next one follows.
void MatchGifts::showNext()
{
    constexpr float kPause = 1, kLongestQueue = 4;
    if (waiting_.empty())
        return;
    pause_ = delayCallBack(&scene_, std::min(kPause, kLongestQueue / float(waiting_.size())), [this] { showNext(); });
    const GivenGift gift = waiting_.front();
    waiting_.pop_front();
    const BaseUser& room = *app->gameUser;
    if (!room.getRoomPlayerInfo(gift.sender) || !room.getRoomPlayerInfo(gift.receiver))
        return; // one of them has left
    KW::remove(ribbon_);
    ribbon_ = scene_.add(std::make_unique<GiftRibbon>(gift), kGiftZ);
    fly(gift, *GiftStyle::current().find(gift.giftId));
}

void MatchGifts::fly(const GivenGift& gift, const GiftItem& item)
{
    const Vec2 from = getFacePosition(gift.sender);
    const std::function<void()> landed = whileAlive(&scene_, [this, gift, &item] { land(gift, item); });
    if (item.name.empty())
        scene_.add(std::make_unique<GameGiftAnimation>(gift, item, from, getFacePosition(gift.receiver), landed),
                   kGiftZ);
    else if (const std::optional<Seat> receiver = manner_.seatOf(gift.receiver))
        unfold(item, from, *receiver, landed);
}

/// Lets a large gift fly to the receiver's face and play its animation there.
void MatchGifts::unfold(const GiftItem& item, Vec2 from, const Seat& receiver, const std::function<void()>& landed)
{
    const bool isMirrored = receiver.isMirrored && item.offset[2] == 1;
    const Vec2 place = landingPlace(receiver, item, isMirrored);
    auto* sprite = scene_.add(std::make_unique<Sprite>(), kGiftZ);
    sprite->setScale(isMirrored ? -1 : 1, 1);
    sprite->setPosition(from);

    auto flight = std::make_shared<Flight>();
    CommonAnimation::cartoonPlay(
        sprite, item.name,
        [flight](Puppet& effect) {
            flight->effect = &effect;
            flight->open();
        },
        [sprite, landed](Puppet&) {
            sprite->remove();
            landed();
        },
        1, true);
    sprite->run(sequence(::moveTo((place - from).length() / kSpeed, place), call([flight] {
                             flight->arrived = true;
                             flight->open();
                         })));
}

/// Shows how glad the receiver is and, in games whose gifts unfold at the face, what the gift is worth.
void MatchGifts::land(const GivenGift& gift, const GiftItem& item)
{
    const std::optional<Seat> receiver = manner_.seatOf(gift.receiver);
    if (!receiver || item.value <= 0)
        return;
    hop(receiver->face);
    CommonAnimation::load("GiftJoy", whileAlive(&scene_, [this, head = receiver->head](std::unique_ptr<Puppet> joy) {
                              joy->setPosition(head);
                              joy->removeWhenOver();
                              scene_.add(std::move(joy), kGiftZ)->play(1);
                          }));
    if (!item.name.empty())
        scene_.add(std::make_unique<GiftFloat>(receiver->head, (long long)item.value * gift.count, receiver->rise),
                   kGiftZ + 1);
}

/// Returns where a player's face is on the screen: at the table or, if they only look on, on the ribbon.
Vec2 MatchGifts::getFacePosition(long long playerId) const
{
    if (const std::optional<Seat> seat = manner_.seatOf(playerId))
        return seat->head;
    return ribbon_ ? ribbon_->getFacePosition(playerId) : middleOf(scene_);
}
