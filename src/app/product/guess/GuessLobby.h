#pragma once

struct LobbyStyle;

namespace guess {

/// Sets what the lobby's shared views say and show in the drawing game.
void describeLobby(LobbyStyle& style);

} // namespace guess
