#pragma once

struct LobbyStyle;

namespace spy {

/// Sets what the lobby's shared views say and show in the spy game.
void describeLobby(LobbyStyle& style);

} // namespace spy
