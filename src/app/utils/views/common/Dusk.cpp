#include "app/utils/views/common/Dusk.h"

#include "app/Game.h"
#include "engine/scene/Node.h"

Color duskOfGame()
{
    constexpr int kDarker = 3;
    const Color edge = Game::current().waiting.edge;
    return {edge.r / kDarker, edge.g / kDarker, edge.b / kDarker};
}

void fadeDusk(Node& popup, Color dusk, float dim, float seconds)
{
    popup.setColor(dusk);
    popup.setOpacity(0);
    // Quick at first: if the popup replaces another one, whose dusk goes meanwhile, the scene must not flash up.
    popup.run(ease(Ease::QuadOut, fadeTo(seconds, 255 * dim)));
}
