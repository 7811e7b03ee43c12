#pragma once

#include "engine/scene/Node.h"

namespace ludo {

/// Lets what points at something bob up and down.
void bob(Node& pointer, float height);

} // namespace ludo
