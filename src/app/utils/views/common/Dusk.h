#pragma once

#include "engine/base/Color.h"

/// The dark colour with which the running game dims a scene.
Color duskOfGame();
