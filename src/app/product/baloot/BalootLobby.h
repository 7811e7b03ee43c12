#pragma once

struct LobbyStyle;

namespace baloot {

/// Fills in what the views that all lobbies share say and show in Baloot.
void describeLobby(LobbyStyle& style);

} // namespace baloot
