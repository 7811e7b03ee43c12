#include "app/product/baloot/views/table/Fan.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace baloot {

namespace {

const std::vector<std::vector<Vec2>> kOwn{
    {{0, 102}},
    {{-66, 102}, {59, 102}},
    {{-133, 102}, {-6, 105}, {124, 102}},
    {{-188, 102}, {-65, 107}, {61, 107}, {190, 102}},
    {{-236, 102}, {-120, 109}, {-4, 110}, {113, 109}, {233, 102}},
    {{-260, 102}, {-163, 109}, {-59, 113}, {47, 114}, {156, 110}, {259, 102}},
    {{-273, 102}, {-179, 111}, {-90, 115}, {-2, 117}, {87, 116}, {179, 112}, {276, 102}},
    {{-273, 102}, {-189, 111}, {-119, 115}, {-42, 118}, {31, 118}, {109, 115}, {188, 110}, {276, 102}},
};

constexpr float kOwnTurn = 2;
/// The fan of another player's cards: the degrees between two cards, their distance from the point around which they
/// turn, and the height of the middle card.
constexpr float kOtherTurn = 18, kOtherRadius = 165, kOtherHeight = 55;

} // namespace

FanPlace ownFan(int count, int index)
{
    const std::vector<Vec2>& row = kOwn[size_t(std::clamp(count, 1, int(kOwn.size())) - 1)];
    const Vec2 place = row[size_t(std::min(index, int(row.size()) - 1))];
    return {place, kOwnTurn * (float(index) - float(count - 1) / 2)};
}

FanPlace otherFan(int count, int index)
{
    const float degrees = kOtherTurn * (float(index) - float(count - 1) / 2), angle = degrees * float(M_PI) / 180;
    return {{kOtherRadius * std::sin(angle), kOtherHeight - kOtherRadius * (1 - std::cos(angle))}, degrees};
}

} // namespace baloot
