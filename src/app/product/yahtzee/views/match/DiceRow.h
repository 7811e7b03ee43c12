#pragma once

#include "app/product/yahtzee/model/Side.h"
#include "engine/scene/Node.h"

#include <functional>

class Sprite;

namespace yahtzee {

/// The dice on the raft: those of the player, who holds them by a touch, and those of the other one, which only roll
/// by.
class DiceRow {
public:
    /// Of the match.
    explicit DiceRow(Node& layout);

    std::function<void(int die)> onTouched;
    void setTouchable(int die, bool touchable);

    /// As they lie, or none before the first roll.
    void show(const Side& side, int skin);
    void showHolds(const std::vector<int>& held);
    void clear();
    /// Those that are not held.
    void roll(const Side& side, int skin, std::function<void()> onLanded);
    void rollOther(const Dice& dice, int skin);
    /// To the box in which they are scored. `other`: those of the other player.
    void fly(const Dice& dice, int skin, bool other, Vec2 target);
    /// Ends all that moves.
    void stop();

    Node& getBox(int die) const { return *boxes_[size_t(die)]; }

private:
    static void showFace(Sprite& sprite, int skin, int face);

    Node* flights_;
    Node& other_;
    std::vector<Node*> boxes_;
    std::vector<Sprite*> faces_;
    std::vector<Sprite*> otherFaces_;
};

} // namespace yahtzee
