#pragma once

#include "app/product/yahtzee/model/GameUser.h"

namespace yahtzee {

// What a match's result and the card to share have in common.

enum class Outcome { Win, Draw, Lost, Challenge };
/// A challenge is open until the friend has played.
Outcome getOutcome(const GameUser& room);

/// What the match has brought the player, or cost him.
std::vector<Award> getAwards(const GameUser& room);

/// Leaves of the layout's four groups the one for the outcome, with both players in it. The points may run up.
void showOutcome(Node& layout, const GameUser& room, bool counts);
/// False, and no panel, when there is nothing to show.
bool showAwards(Node& panel, const GameUser& room);

} // namespace yahtzee
