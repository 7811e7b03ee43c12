#pragma once

#include "engine/scene/Event.h"

/// Something that raises events of its own, apart from the client's bus: a room, a player, a connection.
class EventObject {
public:
    /// Calls back with each event of this name. A view passes itself as the `node`, and the listener ends with the
    /// view.
    EventSource::Listener addEventListener(const std::string& name, Node& node, EventCallback callback)
    {
        return events_.listen(name, node, std::move(callback));
    }
    EventSource::Listener addEventListener(const std::string& name, EventCallback callback)
    {
        return events_.listen(name, std::move(callback));
    }
    bool hasEventListener(const std::string& name) const { return events_.hasListener(name); }
    void dispatchEvent(const std::string& name, Event::Fields fields = {})
    {
        events_.dispatch({name, std::move(fields)});
    }

private:
    EventSource events_;
};
