#pragma once

#include "engine/base/Color.h"

/// What dims a scene that lies below something else: the night of the game that runs.
Color duskOfGame();
