#pragma once

#include "engine/base/Color.h"

/// Of dark texts on light paper, in every game.
constexpr Color kInk{61, 42, 120};
