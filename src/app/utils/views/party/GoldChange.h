#pragma once

#include <functional>
#include <string>

/// What a game has won or lost a player: "+400". It reads the same between Arabic words.
std::string goldChange(long long gold);

/// For who was away when a game ended: nobody has told him the result, but his account has it. Tells what has changed
/// there, if anything has. Use whileAlive() when the owner may have gone by then.
void askGoldChange(std::function<void(const std::string& change)> tell);
