#pragma once

struct LobbyStyle;

namespace baloot {

/// What the views that all lobbies share say and show in Baloot.
void describeLobby(LobbyStyle& style);

} // namespace baloot
