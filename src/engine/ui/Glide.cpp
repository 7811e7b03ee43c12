#include "engine/ui/Glide.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kFriction = 3; // each second, the speed falls to e^-3 of itself
constexpr float kSlowest = 20; // points a second; anything slower looks like standing still
constexpr float kStiffness = 14;
constexpr float kSpringTime = 0.6f;

} // namespace

Glide::Glide(float start, float speed, float low, float high, bool bounce) : start_(start), speed_(speed), rest_(start)
{
    if (start < low || start > high) {
        rest_ = std::clamp(start, low, high);
        springBack(start - rest_, speed);
        return;
    }
    if (std::fabs(speed) <= kSlowest)
        return;
    float wayLeft = speed / kFriction;
    float end = std::clamp(start + wayLeft, low, high);
    if (end == start + wayLeft) {
        duration_ = freeTime_ = std::log(std::fabs(speed) / kSlowest) / kFriction;
        rest_ = start + wayLeft * (1 - kSlowest / std::fabs(speed));
        return;
    }
    duration_ = freeTime_ = -std::log(1 - (end - start) / wayLeft) / kFriction;
    rest_ = end;
    if (bounce)
        springBack(0, speed - kFriction * (end - start));
}

void Glide::springBack(float pull, float speed)
{
    pull_ = pull;
    // A push towards the end must not carry the content past it.
    springSpeed_ = pull > 0   ? std::max(speed, -kStiffness * pull)
                   : pull < 0 ? std::min(speed, -kStiffness * pull)
                              : speed;
    duration_ = freeTime_ + kSpringTime;
}

float Glide::at(float seconds) const
{
    if (seconds >= duration_)
        return rest_;
    if (seconds < freeTime_)
        return start_ + speed_ / kFriction * (1 - std::exp(-kFriction * seconds));
    float spring = seconds - freeTime_;
    return rest_ + (pull_ + (springSpeed_ + kStiffness * pull_) * spring) * std::exp(-kStiffness * spring);
}
