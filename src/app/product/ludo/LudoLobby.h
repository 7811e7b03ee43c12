#pragma once

struct LobbyStyle;

namespace ludo {

/// Sets what the lobby's shared views say and show in Ludo.
void describeLobby(LobbyStyle& style);

} // namespace ludo
