#pragma once

#include "engine/scene/Node.h"

#include <functional>
#include <string>

namespace ludo {

class PlayerInfo;

/// A title in the place of a seat's die. For some seconds, it says what the player has just reached.
class SeatTitle {
public:
    /// Shows titles on `place`, a node of the seat's layout. Calls `onOver` when one has been read, but not after
    /// remove().
    SeatTitle(Node& place, std::function<void()> onOver);

    /// Says which place the player has won, and the prize for it, unless that is 0.
    void showPlace(int place, long long prize);
    /// Says that the player is home, and rolls for the partner from now on.
    void showHome(const PlayerInfo& partner);
    bool isShowing() const { return bool(title_); }
    void remove();

private:
    Node& show(const std::string& tip);

    Node& place_;
    const std::function<void()> onOver_;
    Ref<Node> title_;
};

} // namespace ludo
