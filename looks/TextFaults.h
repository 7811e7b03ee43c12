#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// Finds what a reader would stumble over in a scene: texts that leave the screen or the picture below them, cover each
/// other, are cut off, or are too small to be read at arm's length; and keys without a text.
std::vector<std::string> findTextFaults(const Scene& scene);
