#pragma once

#include "app/product/yahtzee/model/Side.h"
#include "engine/scene/Node.h"

#include <functional>

class Button;

namespace yahtzee {

/// The buttons Roll and Play, side by side once there are dice to score.
class TurnButtons {
public:
    TurnButtons(Node& layout, bool hasChat);

    std::function<void()> onRoll;
    std::function<void()> onPlay;

    void showRolls(const Side& side);
    void enable(bool roll, bool play);
    void arrange(bool withPlay);
    void hide();
    void showTexts();

    Button& getRoll() const { return roll_; }
    Button& getPlay() const { return play_; }

private:
    void sweep();
    void burst();

    Button& roll_;
    Button& play_;
    const bool hasChat_;
    int shownRolls_ = 0;
    Ref<Node> light_;
};

} // namespace yahtzee
