#pragma once

#include <functional>
#include <string>

/// The text for gold that a player has won or lost: "+400". It reads the same between Arabic words.
std::string goldChange(long long gold);

/// Reads the account anew, and calls `tell` if the player's gold has changed. For games whose result the player has not
/// seen. Use whileAlive() if the view that asks may close before the answer.
void askGoldChange(std::function<void(const std::string& change)> tell);
