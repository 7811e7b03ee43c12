#include "app/utils/views/match/TurnRing.h"

#include "engine/base/Errors.h"

#include <algorithm>
#include <cmath>

void TurnRing::start(float seconds, float fullTurn, std::function<void(int)> onSecond, std::function<void()> onEnd)
{
    pause();
    const float full = seconds / fullTurn * 100, filling = std::min(filling_, seconds);
    run_ =
        run(sequence(progressFromTo(filling, 0, full), progressFromTo(seconds - filling, full, 0), call([this, onEnd] {
                         seconds_.stop();
                         notify(onEnd);
                     })));
    if (onSecond)
        seconds_ = every(1, [onSecond, left = int(std::ceil(seconds))]() mutable { onSecond(--left); });
}

void TurnRing::pause()
{
    run_.stop();
    seconds_.stop();
}

void TurnRing::clear()
{
    pause();
    setPercent(0);
}
