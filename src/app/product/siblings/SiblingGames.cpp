#include "app/Game.h"

// Two games of the same family. The host app knows them, but their modules are not part of this client.

namespace {

Game quenzari()
{
    Game game{GAME_QUENZARI_ID, "quenzari"};
    game.button = {6, "", "QuenZ"};
    game.line = {60, false};
    return game;
}

Game werewolf()
{
    Game game{GAME_WEREWOLF_ID, "werewolf"};
    game.button = {7, "", "Werewolf"};
    return game;
}

REGISTER_GAME(quenzari);
REGISTER_GAME(werewolf);

} // namespace
