/*
 * Delivers named events to callbacks. listeners_ owns the states and a Listener only watches one,
 * so removal sets a flag, and the state itself is cleared away when listen() is next called for
 * the same name. dispatch() works on a copy of the name's list, which callbacks may therefore
 * change.
 */
#include "engine/scene/Event.h"

#include "engine/base/Errors.h"
#include "engine/scene/Node.h"

#include <algorithm>

struct EventSource::Listener::State {
    EventCallback callback;
    Ref<Node> owner;
    // Tells a listener that never had an owner from one whose owner has gone, as `owner` is empty
    // in both cases.
    bool bound = false;
    bool removed = false;

    bool over() const { return removed || (bound && !owner); }
    bool hears() const { return !over() && (!bound || owner->onStage()); }
};

void EventSource::Listener::remove()
{
    if (auto state = state_.lock())
        state->removed = true;
}

EventSource::Listener EventSource::listen(const std::string& name, Node& owner, EventCallback callback)
{
    Listener listener = listen(name, std::move(callback));
    auto state = listener.state_.lock();
    state->owner = &owner;
    state->bound = true;
    return listener;
}

EventSource::Listener EventSource::listen(const std::string& name, EventCallback callback)
{
    auto& listeners = listeners_[name];
    listeners.erase(std::remove_if(listeners.begin(), listeners.end(), [](const auto& l) { return l->over(); }),
                    listeners.end());
    auto state = std::make_shared<Listener::State>();
    state->callback = std::move(callback);
    listeners.push_back(state);
    Listener listener;
    listener.state_ = state;
    return listener;
}

void EventSource::dispatch(const Event& event)
{
    auto found = listeners_.find(event.name());
    if (found == listeners_.end())
        return;

    auto heard = found->second;
    auto free = std::stable_partition(heard.begin(), heard.end(), [](const auto& l) { return l->bound && l->hears(); });
    // Sorts only the part that hears the event, where each owner is known to exist.
    std::stable_sort(heard.begin(), free, [](const auto& a, const auto& b) { return a->owner->liesAbove(*b->owner); });
    // Asks again before each call, since an earlier callback may have removed this listener or
    // taken its owner off the stage.
    for (const auto& listener : heard)
        if (listener->hears())
            guarded(listener->callback, event);
}

bool EventSource::hasListener(const std::string& name) const
{
    auto found = listeners_.find(name);
    return found != listeners_.end() &&
           std::any_of(found->second.begin(), found->second.end(), [](const auto& l) { return !l->over(); });
}

size_t EventSource::size() const
{
    size_t count = 0;
    for (const auto& [name, listeners] : listeners_)
        count += std::count_if(listeners.begin(), listeners.end(), [](const auto& l) { return !l->over(); });
    return count;
}
