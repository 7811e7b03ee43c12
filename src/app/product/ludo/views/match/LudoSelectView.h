#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <vector>

namespace ludo {

/// Stands above a piece that may move by more than one value of the hand, and asks for which. A tap beside it closes
/// it.
class LudoSelectView : public PopUpBase {
public:
    /// Tells where the piece is on the screen.
    using Place = std::function<Vec2()>;

    /// `seat` is the player's own at the table, which gives the colour.
    LudoSelectView(Place place, std::vector<int> values, int seat);

    std::function<void(int value)> callback;

protected:
    void onEnter() override;

private:
    Vec2 placeOf(size_t index) const;
    void standAbove(Node& panel) const;

    const Place place_;
    std::vector<int> throw_list_; // the highest first
    const std::string seat_;
};

} // namespace ludo
