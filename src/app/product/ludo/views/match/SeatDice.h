#pragma once

#include "app/utils/common/LayoutParts.h"
#include "engine/nodes/Sprite.h"

#include <functional>
#include <vector>

namespace ludo {

class PlayerInfo;

/// The dice of a seat: the button that rolls, the die on it, and beside it the values in hand.
class SeatDice : public LayoutParts {
public:
    /// `target` is the seat in the scene's layout.
    SeatDice(Node& target, int viewSeat);

    void listen(std::function<void()> onRoll);
    void setColour(const std::string& picture);
    /// Shows that the player rolls for their partner: the die lies in the partner's colour, beside the partner's face.
    /// Returns false if that shows already.
    bool showPartner(const PlayerInfo& partner);
    /// The button is bright during this seat's turn, and an arrow points at it when the player has to roll.
    void refresh(bool isShown, bool isTurn, bool canRoll, bool isDue);

    /// Lets the die tumble until land() or rest() is called.
    void tumble();
    bool isTumbling() const { return isTumbling_; }
    void land(int value, std::function<void()> done);
    /// Stops the die, which then shows the last value in `hand`, if there is one.
    void rest(const std::vector<int>& hand);

    void showHand(const std::vector<int>& hand);

private:
    Sprite& newDie();

    const int viewSeat_;
    Node& button_;
    Ref<Sprite> die_;
    bool isTumbling_ = false;
};

} // namespace ludo
