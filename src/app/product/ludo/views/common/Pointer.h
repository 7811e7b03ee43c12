#pragma once

#include "engine/scene/Node.h"

namespace ludo {

void bob(Node& pointer, float height);

} // namespace ludo
