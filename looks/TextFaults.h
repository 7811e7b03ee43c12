#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// Finds what a reader would stumble over in a scene: texts that leave the screen or the picture below them, cover each
/// other, have lost lines, or are smaller than what can be read at arm's length. One line for each, which quotes the
/// text.
std::vector<std::string> findTextFaults(const Scene& scene);
