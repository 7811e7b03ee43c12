#pragma once

struct LobbyStyle;

namespace ludo {

void describeLobby(LobbyStyle& style);

} // namespace ludo
