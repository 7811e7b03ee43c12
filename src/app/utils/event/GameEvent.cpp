#include "app/utils/event/GameEvent.h"

#include "engine/scene/Stage.h"

EventSource::Listener GameEvent::addEventListener(const std::string& name, Node& node, EventCallback callback)
{
    return Stage::get().events().listen(name, node, std::move(callback));
}

void GameEvent::dispatchEvent(const std::string& name, Event::Fields fields)
{
    Stage::get().events().dispatch({name, std::move(fields)});
}
