#pragma once

struct LobbyStyle;

namespace spy {

/// Fills in what the views that all lobbies share say and show in the spy game.
void describeLobby(LobbyStyle& style);

} // namespace spy
