#pragma once

struct LobbyStyle;

namespace baloot {

void describeLobby(LobbyStyle& style);

} // namespace baloot
