#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "engine/scene/Node.h"

struct GiftItem;

namespace ludo {

class TolvaneGameScene;

/// Gifts between the players of a match: choosing one, paying for it, and its flight from head to head.
class MatchGifts {
public:
    explicit MatchGifts(TolvaneGameScene& scene) : scene_(scene) {}

    /// Lets the player choose something for another one.
    void onSendGiftCallback(long long playerId);
    void playFaceMagic(const Gift& gift);

private:
    void onSendGiftSocket(const Gift& gift);
    void showNotice(const Gift& gift);
    void fly(const Gift& gift, const GiftItem& item);

    TolvaneGameScene& scene_;
    Ref<Node> giftPanel_;
};

} // namespace ludo
