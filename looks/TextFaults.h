#pragma once

#include "engine/scene/Scene.h"

#include <string>
#include <vector>

/// What a reader would stumble over in a scene: texts that leave the screen or what they stand on, cover each other,
/// have lost lines, or are smaller than what can be read at arm's length. One line for each, which quotes the text.
std::vector<std::string> findTextFaults(const Scene& scene);
