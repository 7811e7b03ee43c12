#pragma once

#include "engine/scene/Node.h"

/// Closes what the player has opened to pass the time, such as cards, settings and rules, so that he does not miss his
/// turn behind it.
void closePastimes(const Node& scene);
