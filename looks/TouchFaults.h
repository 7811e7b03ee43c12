#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// Finds what a finger would miss in a scene: buttons that have less room than it needs, since others are too close.
/// One line for each, with the button's name and the room that it has.
std::vector<std::string> findTouchFaults(Scene& scene);
