#include "app/product/ludo/model/RoadType.h"

#include "engine/base/Random.h"

#include <set>

namespace ludo {

bool RoadType::isSafe(int step)
{
    // The start cells, the cells eight steps after them, all home columns, and the bases.
    static const std::set<int> steps{-1, 1, 9, 14, 22, 27, 35, 40, 48, 52, 53, 54, 55, 56, 57};
    return steps.count(step) > 0;
}

int RoadType::random()
{
    // Of a hundred rolls, how many show each value.
    constexpr int kRolls[] = {12, 14, 13, 11, 12, 38};
    int roll = Random::whole(1, 100);
    int value = 1;
    while (roll > kRolls[value - 1])
        roll -= kRolls[value++ - 1];
    return value;
}

} // namespace ludo
