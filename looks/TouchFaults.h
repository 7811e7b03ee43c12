#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// What a finger would miss in a scene: buttons that leave it less room than it needs, since others stand too close.
/// One line for each, with its name and the room that it has.
std::vector<std::string> findTouchFaults(Scene& scene);
