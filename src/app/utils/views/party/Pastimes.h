#pragma once

#include "engine/scene/Node.h"

/// Closes what the player has opened to pass the time, such as profiles, settings and rules. Call it when the match
/// needs their attention. If something was open, all touches are ignored for half a second.
void closePastimes(Node& scene);

/// Ignores all touches for half a second: a finger that is already on its way must not press what has just appeared.
void catchLateFinger(Node& scene);
