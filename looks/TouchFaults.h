#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// Finds buttons that a finger would easily miss, since other things are too close. Returns one line for each, with
/// the button's name and the space in which a touch hits it.
std::vector<std::string> findTouchFaults(Scene& scene);
