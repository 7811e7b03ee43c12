#pragma once

struct LobbyStyle;

namespace baloot {

/// Sets what the lobby's shared views say and show in Baloot.
void describeLobby(LobbyStyle& style);

} // namespace baloot
