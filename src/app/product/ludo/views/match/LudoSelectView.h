#pragma once

#include "app/utils/views/common/PopUpBase.h"

#include <vector>

namespace ludo {

/// The panel in which the player chooses by which of the rolled values a piece moves.
class LudoSelectView : public PopUpBase {
public:
    /// Returns the piece's present position on the screen.
    using Place = std::function<Vec2()>;

    /// `seat` is the seat of the piece's owner, which gives the colour.
    LudoSelectView(Place place, std::vector<int> values, int seat);

    std::function<void(int value)> callback;

protected:
    void onEnter() override;

private:
    Vec2 placeOf(size_t index) const;
    void standAbove(Node& panel) const;

    const Place place_;
    std::vector<int> throw_list_;
    const std::string seat_;
};

} // namespace ludo
