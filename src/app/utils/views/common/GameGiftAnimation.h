#pragma once

#include "app/utils/config/GiftItem.h"
#include "app/utils/models/GivenGift.h"
#include "engine/scene/Node.h"

#include <functional>

/// A gift that flies from face to face: up to 50 of its small pictures, one after the other. For 500 gifts and more, an
/// effect fills the screen instead. The scene adds this view, which removes itself.
class GameGiftAnimation : public Node {
public:
    /// `from` and `to` are points of the screen. Calls `landed` when the last picture has arrived.
    GameGiftAnimation(const GivenGift& gift, const GiftItem& item, Vec2 from, Vec2 to, std::function<void()> landed)
        : gift_(gift), picture_("#" + item.amt_icon + ".png"), from_(from), to_(to), landed_(std::move(landed))
    {
    }

    /// Throws an egg across the running scene, from one point of the screen to another. Calls back once the broken egg
    /// has run down.
    static void peltedBadEggs(Vec2 from, Vec2 to, std::function<void()> callback = nullptr);

protected:
    void onEnter() override;

private:
    void playSound() const;
    void send(int index, int count);
    void playGiftAnimation();
    void land();

    const GivenGift gift_;
    const std::string picture_;
    const Vec2 from_, to_;
    const std::function<void()> landed_;
};
