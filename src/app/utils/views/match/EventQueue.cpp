#include "app/utils/views/match/EventQueue.h"

#include <utility>

namespace {

/// Behind the one that is being played.
constexpr long long kMostWaiting = 10;

} // namespace

EventQueue::EventQueue(std::function<void()> onBacklog)
    : steps_([onBacklog = std::move(onBacklog)](List<Step>::Storage& places) {
          if (places.last - places.first <= kMostWaiting || std::exchange(places.isBool, true))
              return;
          if (onBacklog)
              onBacklog();
      })
{
}

void EventQueue::push(Step step)
{
    steps_.pushlast(std::move(step));
    if (steps_.getSize() == 1)
        playNext();
}

void EventQueue::playNext()
{
    const std::optional<Step> step = steps_.first();
    if (!step || paused_)
        return;
    current_ = std::make_shared<bool>();
    (*step)([this, current = std::weak_ptr<bool>(current_)] {
        if (current.expired())
            return;
        current_.reset();
        steps_.popfirst();
        playNext();
    });
}

void EventQueue::restart()
{
    current_.reset();
    steps_.removeAll();
}

void EventQueue::setPaused(bool paused)
{
    paused_ = paused;
    if (!current_)
        playNext();
}
