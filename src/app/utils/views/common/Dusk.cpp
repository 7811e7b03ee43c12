#include "app/utils/views/common/Dusk.h"

#include "app/Game.h"

Color duskOfGame()
{
    constexpr int kDarker = 3;
    const Color edge = Game::current().waiting.edge;
    return {edge.r / kDarker, edge.g / kDarker, edge.b / kDarker};
}
