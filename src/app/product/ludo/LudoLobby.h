#pragma once

struct LobbyStyle;

namespace ludo {

/// Fills in what the views that all lobbies share say and show in Ludo.
void describeLobby(LobbyStyle& style);

} // namespace ludo
