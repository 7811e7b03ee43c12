#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// Finds what a finger would miss in a scene: buttons that have less space than a finger needs, since others are too
/// close. One line for each, with the button's name and space.
std::vector<std::string> findTouchFaults(Scene& scene);
