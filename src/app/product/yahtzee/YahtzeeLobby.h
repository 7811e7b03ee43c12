#pragma once

struct LobbyStyle;

namespace yahtzee {

/// What the lobby's views tell and offer in the dice game.
void describeLobby(LobbyStyle& style);

} // namespace yahtzee
