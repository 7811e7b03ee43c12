#pragma once

struct LobbyStyle;

namespace yahtzee {

/// Fills in what the views that all lobbies share say and show in the dice game.
void describeLobby(LobbyStyle& style);

} // namespace yahtzee
