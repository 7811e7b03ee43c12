#pragma once

#include "app/product/spy/views/match/SeatView.h"

#include <vector>

namespace spy {

/// The magnifying glass on the table. It lies beside a seat that shows no words and no votes; during a game, preferably
/// beside one that is free or whose player is out. In a voice room, it shows only while the players listen to the
/// judge.
class Glass : public LayoutParts {
public:
    /// `layout` is that of the match.
    Glass(const GameUser& room, Node& layout, const std::vector<SeatView*>& seats);

    void refresh();

private:
    void showToListeners();

    const GameUser& room_;
    const std::vector<SeatView*>& seats_;
    const SeatView* beside_ = nullptr;
    ActionRun comes_; // runs until the glass shows
};

} // namespace spy
