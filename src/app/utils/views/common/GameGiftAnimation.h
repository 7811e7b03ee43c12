#pragma once

#include "app/utils/config/GiftItem.h"
#include "engine/scene/Node.h"

#include <functional>

/// A gift that rains down over the match: up to 50 of its small pictures. For 500 gifts and more, an effect fills the
/// screen instead. The scene adds this view, which removes itself.
class GameGiftAnimation : public Node {
public:
    /// `gift` is the gift's row in the game's table. If it is null, no pictures fall.
    GameGiftAnimation(int giftId, int num, const GiftItem* gift);

    /// Throws an egg across the running scene, from one point of the screen to another. Calls back once the broken egg
    /// has run down.
    static void peltedBadEggs(Vec2 from, Vec2 to, std::function<void()> callback = nullptr);

protected:
    void onEnter() override;

private:
    void playSound() const;
    void drop(int index, int count);
    static void playGiftAnimation();

    int giftId_;
    int num_;
    std::string picture_;
};
