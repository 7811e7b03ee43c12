#include "engine/base/Clock.h"

#include <chrono>
#include <cmath>

namespace {

template <class C> double secondsOf()
{
    return std::chrono::duration<double>(C::now().time_since_epoch()).count();
}

} // namespace

double Clock::monotonic()
{
    return secondsOf<std::chrono::steady_clock>();
}

double Clock::wall()
{
    return secondsOf<std::chrono::system_clock>();
}

std::tm Clock::local(double wall)
{
    time_t seconds = time_t(std::floor(wall));
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}
