#pragma once

struct LobbyStyle;

namespace guess {

/// Sets what the lobby's shared views say and show in draw-and-guess.
void describeLobby(LobbyStyle& style);

} // namespace guess
