#pragma once

#include "engine/scene/Node.h"

/// Closes what the player has opened to pass the time, such as cards, settings and rules, so that he does not miss his
/// turn behind it. Where something was open, touches count again after half a second.
void closePastimes(Node& scene);

/// For half a second touches count for nothing: a finger on its way to what was there must not answer what is asked
/// now.
void catchLateFinger(Node& scene);
