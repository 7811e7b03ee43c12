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

double Clock::processor()
{
    // Not std::clock(), whose count overflows after some minutes where it has 32 bits.
    timespec used{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &used);
    return double(used.tv_sec) + double(used.tv_nsec) * 1e-9;
}

std::tm Clock::local(double wall)
{
    time_t seconds = time_t(std::floor(wall));
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}
