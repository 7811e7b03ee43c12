#include "app/utils/views/party/StageClock.h"

#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace {

/// By how many seconds Stage::time() may be off, since it adds up many short frames.
constexpr double kNothing = 0.001;

} // namespace

StageClock::StageClock(Label& label, std::function<void(int)> onSecond, std::function<void(int)> show)
    : label_(&label),
      onSecond_(std::move(onSecond)),
      show_(show ? std::move(show) : [&label](int left) { label.setText(std::to_string(left)); })
{
    stop();
}

void StageClock::start(double seconds)
{
    if (seconds <= 0 || !label_)
        return;
    end_ = Stage::get().time() + seconds;
    shown_ = int(std::ceil(seconds - kNothing));
    show_(shown_);
    ticks_ = label_->every(0, [this] { tick(); });
}

void StageClock::tick()
{
    const int left = int(std::ceil(this->left() - kNothing));
    if (left == shown_)
        return;
    shown_ = left;
    if (left > 0)
        show_(left);
    else
        stop();
    notify(onSecond_, left);
}

void StageClock::stop()
{
    ticks_.stop();
    end_ = 0;
    if (label_)
        label_->setText("--");
}

double StageClock::left() const
{
    return std::max(0.0, end_ - Stage::get().time());
}
