#pragma once

#include "app/utils/event/EventObject.h"
#include "engine/scene/Ref.h"

#include <string>

/// Somebody in a room, with what all games know of them. The room owns it, and views hold a Ref to it.
class BasePlayer : public Trackable, public EventObject {
public:
    long long playerId = 0;
    /// The account in the host app.
    long long aid = 0;
    std::string nickname;
    int seatId = 0;
    std::string player_icon; // a file on the avatar server

    /// The address of the avatar, or "".
    std::string getIcon() const;
    bool isMine() const;
};
