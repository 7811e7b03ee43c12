#pragma once

struct LobbyStyle;

namespace spy {

void describeLobby(LobbyStyle& style);

} // namespace spy
