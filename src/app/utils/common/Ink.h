#pragma once

#include "engine/base/Color.h"

/// The colour of dark texts on light paper.
constexpr Color kInk{61, 42, 120};
