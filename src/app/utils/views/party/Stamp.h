#pragma once

#include "engine/scene/Node.h"

/// Puts a part down like a rubber stamp, `delay` seconds from now. Until then it is hidden.
void stamp(Node& part, float delay);
