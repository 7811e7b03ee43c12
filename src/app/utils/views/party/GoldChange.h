#pragma once

#include <functional>
#include <string>

/// The text for gold that a player has won or lost: "+400". It reads the same between Arabic words.
std::string goldChange(long long gold);

/// Reads the account anew, and tells how the player's gold has changed, if it has. So a player who was away when a game
/// ended still learns the result. Use whileAlive() when the view that asks may have gone by then.
void askGoldChange(std::function<void(const std::string& change)> tell);
