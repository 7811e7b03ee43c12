#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "engine/scene/Node.h"

#include <array>
#include <functional>

class Label;
class NineSlice;

namespace yahtzee {

/// The score sheet. For each category it has the player's box, which can be chosen, and the opponent's points.
class SheetView {
public:
    SheetView(Node& layout, const GameUser& room);

    std::function<void(int category)> onTouched;
    /// Sets whether the player can choose a category's box. A box that can be chosen shows what the dice would bring
    /// there. If it is worth scoring, it shimmers until the player has chosen a box.
    void setTouchable(int category, bool touchable);

    /// Shows all that has been scored, without moving anything.
    void show();
    /// Shows how near both players are to the bonus.
    void showBottles();

    /// Marks a box as the chosen one, with what the dice would bring there. With category 0, no box is chosen.
    void choose(int category, int points = 0);
    int getChoice() const { return choice_; }

    /// Counts from 0 up to the points of the player's or the opponent's turn.
    void countOwn(const ScoredTurn& turn, std::function<void()> onDone);
    void countOther(const ScoredTurn& turn, std::function<void()> onDone);
    /// Lets the player's bottle bubble over: the first six boxes have brought their bonus.
    void celebrateBottle();

    NineSlice& getBox(int category) const;
    Node& getSign(int category) const;
    /// Where the points of a category are on the screen. `other`: the opponent's.
    Vec2 placeOf(int category, bool other) const;

private:
    Label& ownLabel(int category) const;
    Label& otherLabel(int category) const;
    void showFilled(int category, bool filled);
    void showExtra(Node& box, int extra, bool counts);
    void showWorth(int category, bool shown) const;
    void shimmer(int category, bool shimmers);
    void markLatest(int category);

    Node& layout_;
    const GameUser& room_;
    int choice_ = 0;
    std::array<ActionRun, kCategories> shimmers_;
    Ref<Node> bubbles_;
    Ref<Node> latest_;
};

} // namespace yahtzee
