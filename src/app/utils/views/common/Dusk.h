#pragma once

#include "engine/base/Color.h"

class Node;

/// The dark colour with which the running game dims a scene.
Color duskOfGame();

/// Lets a popup dim what lies below it in this colour, from 0 to 1, within some seconds.
void fadeDusk(Node& popup, Color dusk, float dim, float seconds = 0.1f);
