#pragma once

#include "engine/scene/Node.h"

#include <functional>

constexpr float kStampFalls = 0.15f;
/// Puts a part down like a rubber stamp, `delay` seconds from now, with a thud. Until then it is hidden.
void stamp(Node& part, float delay, std::function<void()> onLanded = nullptr);
