#pragma once

struct LobbyStyle;

namespace guess {

/// What the drawing game's settings, rules, profiles and store say and show.
void describeLobby(LobbyStyle& style);

} // namespace guess
