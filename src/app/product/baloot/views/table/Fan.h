#pragma once

#include "engine/base/Geometry.h"

namespace baloot {

/// Where a card lies in a hand, and how it is turned.
struct FanPlace {
    Vec2 position;
    float rotation = 0;
};

/// Where card `index`, from 0 on, lies in a hand of `count` cards, at most eight. The player's own hand is wide, those
/// of the others are narrow.
FanPlace ownFan(int count, int index);
FanPlace otherFan(int count, int index);

} // namespace baloot
