#pragma once

struct LobbyStyle;

namespace guess {

/// Fills in what the settings, rules, profiles and store say and show in the drawing game.
void describeLobby(LobbyStyle& style);

} // namespace guess
