#pragma once

#include "app/product/yahtzee/model/Side.h"
#include "engine/scene/Node.h"

#include <functional>

class Sprite;

namespace yahtzee {

/// Both players' dice. The player can touch their own, to keep them out of the next roll.
class DiceRow {
public:
    explicit DiceRow(Node& layout);

    std::function<void(int die)> onTouched;
    void setTouchable(int die, bool touchable);
    /// Called for each die, the player's or the opponent's, as it leaves the hand.
    std::function<void()> onThrown;

    /// Shows the player's dice as they lie, or none before the first roll.
    void show(const Side& side, int skin);
    void showHolds(const std::vector<int>& held);
    void clear();
    void roll(const Side& side, int skin, std::function<void()> onLanded);
    void rollOther(const Dice& dice, int skin);
    /// Lets dice fly to the box in which they are scored. `other`: those of the opponent.
    void fly(const Dice& dice, int skin, bool other, Vec2 target);
    /// Stops the player's dice, and removes the opponent's and all that fly.
    void stop();

    Node& getBox(int die) const { return *boxes_[size_t(die)]; }

private:
    static void showFace(Sprite& sprite, int skin, int face);
    void throwDie(Sprite& die, float delay, Vec2 hand, int skin, int face,
                  std::function<void()> onLanded = nullptr) const;

    Node* flights_;
    Node& other_;
    std::vector<Node*> boxes_;
    std::vector<Sprite*> faces_;
    std::vector<Sprite*> otherFaces_;
};

} // namespace yahtzee
