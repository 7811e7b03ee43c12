#pragma once

#include "engine/scene/Node.h"

/// Closes what the player has opened to pass the time, such as profiles, settings and rules. Call it when the match
/// needs their attention. If something was open, all touches are ignored for half a second.
void closePastimes(Node& scene);

/// Closes pastimes, and even a chat in which the player is writing. Call it when the time for their turn runs out.
void closePastimesInTime(Node& scene);

/// Ignores all touches for half a second: a finger that is already on its way must not press what has just appeared.
void catchLateFinger(Node& scene);
