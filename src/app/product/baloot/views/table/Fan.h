#pragma once

#include "engine/base/Geometry.h"

namespace baloot {

struct FanPlace {
    Vec2 position;
    float rotation = 0;
};

/// Where card `index`, from 0 on, lies in a hand of `count` cards, at most eight.
FanPlace ownFan(int count, int index);
FanPlace otherFan(int count, int index);

} // namespace baloot
