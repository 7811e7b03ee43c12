#pragma once

#include "app/product/yahtzee/model/GameUser.h"

namespace yahtzee {

enum class Outcome { Win, Draw, Lost, Challenge };
/// How the match has ended. A challenge has no winner until the friend has played, too.
Outcome getOutcome(const GameUser& room);

/// What the match has brought the player, or cost them.
std::vector<Award> getAwards(const GameUser& room);

/// Shows both players in the group that the layout has for this outcome. With `counts`, their points run up from 0.
void showOutcome(Node& layout, const GameUser& room, bool counts);
/// Shows the awards. Without any, hides the panel and returns false.
bool showAwards(Node& panel, const GameUser& room);

} // namespace yahtzee
