#pragma once

struct LobbyStyle;

namespace yahtzee {

void describeLobby(LobbyStyle& style);

} // namespace yahtzee
