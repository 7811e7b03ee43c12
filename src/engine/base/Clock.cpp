#include "engine/base/Clock.h"

#include <atomic>
#include <chrono>
#include <cmath>

namespace {

#ifdef CLOCK_BOOTTIME
constexpr clockid_t kSteady = CLOCK_BOOTTIME; // on Linux and Android, CLOCK_MONOTONIC stops while the device sleeps
#else
constexpr clockid_t kSteady = CLOCK_MONOTONIC;
#endif

std::atomic<double> shown_{0}; // the time at which both clocks are stopped; 0 while they run

} // namespace

void Clock::set(double wall)
{
    shown_ = wall;
}

double Clock::monotonic()
{
    if (shown_ > 0)
        return shown_;
    timespec now{};
    clock_gettime(kSteady, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

double Clock::wall()
{
    if (shown_ > 0)
        return shown_;
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::tm Clock::local(double wall)
{
    time_t seconds = time_t(std::floor(wall));
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}
