#pragma once

#include "app/product/yahtzee/model/GameUser.h"
#include "engine/scene/Node.h"

#include <array>
#include <functional>

class Label;
class NineSlice;

namespace yahtzee {

/// The score sheet: of each category the player's box, in which he chooses, and the points of the other one.
class SheetView {
public:
    SheetView(Node& layout, const GameUser& room);

    std::function<void(int category)> onTouched;
    /// What can be chosen tells what the dice would bring there, and shimmers until something is chosen.
    void setTouchable(int category, bool touchable);

    /// All that has been scored, without moving.
    void show();
    /// How near both are to the bonus.
    void showBottles();

    /// Shows in a box what the dice would bring there. One at a time, 0 for none.
    void choose(int category, int points = 0);
    int getChoice() const { return choice_; }

    /// The points run up in the box; then it calls back.
    void countOwn(const ScoredTurn& turn, std::function<void()> onDone);
    void countOther(const ScoredTurn& turn, std::function<void()> onDone);
    /// For the bonus of the first six boxes.
    void celebrateBottle();

    NineSlice& getBox(int category) const;
    Node& getSign(int category) const;
    /// On the screen.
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
    Ref<Node> bubbles_; // of the full bottle
    Ref<Node> latest_;
};

} // namespace yahtzee
