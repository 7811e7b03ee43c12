#include "engine/base/Random.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace {

std::mt19937& engine()
{
    static std::mt19937 engine(std::random_device{}());
    return engine;
}

} // namespace

void Random::seed(uint32_t seed)
{
    engine().seed(seed);
}

int Random::whole(int first, int last)
{
    return std::uniform_int_distribution<int>(std::min(first, last), std::max(first, last))(engine());
}

float Random::real(float low, float high)
{
    // A float holds 24 bits. With more, some numbers would be rounded up to 1.
    float part = float(engine()() >> 8) / float(1 << 24);
    return low + (high - low) * part;
}
