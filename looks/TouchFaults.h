#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// Finds buttons that a finger would easily miss, since other things are too close.
std::vector<std::string> findTouchFaults(Scene& scene);
