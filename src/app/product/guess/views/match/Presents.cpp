#include "app/product/guess/views/match/Presents.h"

#include "app/Platform.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/views/lobby/Store.h"
#include "engine/base/Errors.h"

namespace guess {

namespace {

long long priceOf(int giftId)
{
    constexpr long long kEggPrice = 50;
    const GiftItem* gift = GuessConfigHelp::getGiftById(giftId);
    return gift ? gift->gold : kEggPrice;
}

} // namespace

void Presents::giveFlower()
{
    giveDrawer(GuessConfigHelp::getGiftConfig().front().id, true);
}

void Presents::giveDrawer(int giftId, bool isAnnounced)
{
    const PartyPlayer* drawer = room_.getRoomPlayerInfo(room_.operatorId);
    if (!drawer)
        return;
    long long needed = priceOf(giftId);
    for (const auto& [other, payment] : paying_)
        if (other != giftId && payment.running())
            needed += priceOf(other); // the player's gold still includes it
    if (room_.getMyGold() < needed)
        return scene_.onNotEnoughCoinsHandle();
    ActionRun& paying = paying_[giftId];
    if (paying.running())
        return;
    paying = delayCallBack(&scene_, Store::kLongestPayment, nullptr);
    const Gift given{{room_.playerId, drawer->playerId, giftId, 1}, isAnnounced};
    const auto onPaid = [this, given] {
        paying_[given.giftId].stop();
        room_.ask(party::AskGift{{given.receiver, given.giftId, 1}, given.isAnnounced});
        show(given);
    };
    Platform::sendPlayerGift(drawer->aid, giftId, 1, whileAlive(&scene_, onPaid),
                             whileAlive(&scene_, [this, giftId] { paying_[giftId].stop(); }));
}

void Presents::show(const Gift& gift)
{
    if (gift.giftId != kEgg)
        gifts_.show(gift);
    notify(onShown_, gift);
}

MatchGifts::Manner Presents::manner()
{
    MatchGifts::Manner manner;
    manner.seatOf = findFace_;
    manner.announce = [this](const GivenGift& gift) {
        room_.ask(party::AskGift{{gift.receiver, gift.giftId, gift.count}});
    };
    return manner;
}

} // namespace guess
