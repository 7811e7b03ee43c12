#pragma once

#include "engine/scene/Node.h"

/// Closes what the player has opened to pass the time, such as profiles, settings and rules: their turn has come. If
/// something was open, all touches are ignored for half a second.
void closePastimes(Node& scene);

/// Ignores all touches for half a second: a finger on its way to what has just closed must not answer a new question.
void catchLateFinger(Node& scene);
