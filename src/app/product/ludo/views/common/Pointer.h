#pragma once

#include "engine/scene/Node.h"

namespace ludo {

/// Lets a pointer, such as a finger or an arrow, bob up and down.
void bob(Node& pointer, float height);

} // namespace ludo
