#include "app/product/ludo/views/match/MatchGifts.h"

#include "app/Platform.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/LudoRoomCommands.h"
#include "app/product/ludo/views/LudoChatGiftView.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/gift/SendGiftTipBase.h"
#include "engine/io/Preferences.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <cmath>

namespace ludo {

namespace {

constexpr int kPanelZ = 100, kGiftZ = 50;

constexpr float kNoticeHeight = 0.78f;
constexpr float kNoticeGap = 8;
constexpr float kSpeed = 2000; // points a second
constexpr float kFlightToNowhere = 0.5f;
constexpr float kAfterEffect = 0.5f;

/// A gift on its way. It opens when it has arrived and its effect has been loaded, whichever comes last.
struct Flight {
    Ref<Node> gift;
    Ref<Puppet> effect;
    bool arrived = false;

    void open() const
    {
        if (arrived && effect)
            effect->play(1);
    }
};

} // namespace

void MatchGifts::onSendGiftCallback(long long playerId)
{
    KW::remove(giftPanel_);
    auto send = [this, playerId](int giftId, int count) {
        KW::remove(giftPanel_);
        onSendGiftSocket({scene_.room().playerId, playerId, giftId, count});
    };
    giftPanel_ = scene_.add(std::make_unique<LudoChatGiftView>(playerId, send), kPanelZ);
}

/// The balances go down at once; the host's answer then sets them right.
void MatchGifts::onSendGiftSocket(const Gift& gift)
{
    const GiftItem* item = LudoConfigHelp::getCartoonConfig(gift.giftId);
    const PlayerInfo* receiver = scene_.room().getPlayerInfo(gift.receiver);
    if (!item || !receiver)
        return;
    app->userData->reduceDiamonds((long long)item->price * gift.count);
    app->userData->reduceGold((long long)item->gold * gift.count);
    playFaceMagic(gift);
    Platform::sendPlayerGift(
        receiver->aid, gift.giftId, gift.count, whileAlive(&scene_, [gift, line = scene_.room().line] {
            line->send(LudoRoomCommands::GiveGift, {gift.receiver, gift.giftId, gift.count}, RoomLine::Keep);
        }));
}

void MatchGifts::playFaceMagic(const Gift& gift)
{
    const bool isBlocked =
        gift.sender != scene_.room().playerId && Preferences::flag("playerid" + std::to_string(gift.sender), false);
    const GiftItem* item = LudoConfigHelp::getCartoonConfig(gift.giftId);
    if (isBlocked || !item || item->name.empty())
        return;
    if (item->value > 0)
        showNotice(gift);
    fly(gift, *item);
}

/// Those before make room.
void MatchGifts::showNotice(const Gift& gift)
{
    for (Node* child : scene_.children())
        if (dynamic_cast<SendGiftTipBase*>(child))
            child->run(moveBy(0.3f, {0, child->size().height + kNoticeGap}));
    auto* notice =
        scene_.add(std::make_unique<SendGiftTipBase>(gift.sender, gift.receiver, gift.giftId, gift.count), kPanelZ);
    const Size screen = Stage::get().size();
    notice->setPosition(screen.width / 2, screen.height * kNoticeHeight);
}

void MatchGifts::fly(const Gift& gift, const GiftItem& item)
{
    const PlayerNode* sender = scene_.seatOf(gift.sender);
    const Ref<PlayerNode> receiver = scene_.seatOf(gift.receiver);
    Vec2 from, to;
    float seconds = kFlightToNowhere;
    auto* sprite = scene_.add(std::make_unique<Sprite>(), kGiftZ);
    if (sender && receiver) {
        const bool mirror = item.offset[2] == 1 && receiver->seatId >= 3;
        from = sender->getHeadPosition();
        to =
            receiver->getHeadPosition() + Vec2{float(mirror ? -item.offset[0] : item.offset[0]), float(item.offset[1])};
        seconds = std::hypot(to.x - from.x, to.y - from.y) / kSpeed;
        sprite->setScale(mirror ? -1 : 1, 1);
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
                if (receiver)
                    receiver->doConstAnimationHandle(value, gift.count);
            });
        },
        1, true);
    sprite->run(sequence(::moveTo(seconds, to), call([flight] {
                             flight->arrived = true;
                             flight->open();
                         })));
}

} // namespace ludo
