#pragma once

#include "engine/base/Color.h"

class Node;

/// The dark colour with which the running game dims a scene.
Color duskOfGame();

/// Lets a popup dim what lies below it, with a colour that fades in. `dim`: how dark in the end, from 0 to 1.
void fadeDusk(Node& popup, Color dusk, float dim, float seconds = 0.1f);
