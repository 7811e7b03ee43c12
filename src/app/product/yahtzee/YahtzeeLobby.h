#pragma once

struct LobbyStyle;

namespace yahtzee {

/// Sets what the lobby's shared views say and show in the dice game.
void describeLobby(LobbyStyle& style);

} // namespace yahtzee
