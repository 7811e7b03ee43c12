#pragma once

#include "engine/base/Color.h"

/// The dark colour of the running game, which dims a scene below something else.
Color duskOfGame();
