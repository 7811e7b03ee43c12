#pragma once

#include "engine/base/Color.h"

/// The colour that dims a scene below something else: the dark of the running game.
Color duskOfGame();
