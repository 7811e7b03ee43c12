#include "app/Game.h"

// Two games of the same family. The host knows them, but their modules are not part of this client.

namespace {

Game quenzari()
{
    Game game{GAME_QUENZARI_ID, "quenzari"};
    game.line = {60, false};
    return game;
}

Game werewolf()
{
    return {GAME_WEREWOLF_ID, "werewolf", "werewolf"};
}

REGISTER_GAME(quenzari);
REGISTER_GAME(werewolf);

} // namespace
