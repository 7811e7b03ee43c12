#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/TurnRing.h"

#include <functional>

namespace ludo {

class PlayerInfo;

/// The head at a seat, and what hangs on it: the ring of the player's turn, his team, his place, and the sign that he
/// has left. Where nobody sits, heads pass by, or a button invites somebody.
class SeatHead : public LayoutParts {
public:
    /// `target` is the seat in the scene's layout.
    SeatHead(Node& target, int viewSeat);

    void show(const PlayerInfo& player, bool isTeam);
    /// Nobody sits here any more.
    void clear();
    void removeFace();
    void showLeft();
    /// The first three have a medal, and the first one a crown.
    void showPlace(int place);

    /// Somebody is being looked for.
    void showMatching();
    void showInvitation(std::function<void()> onTouched);
    void removeInvitation();

    TurnRing& ring() const { return *ring_; }
    Vec2 getScreenPosition() const;
    void setColour(const std::string& headRing, const std::string& turnRing);
    void setCaptions();

private:
    Node& fill(std::unique_ptr<Node> node);
    void setGrey(bool grey);

    const int viewSeat_;
    TurnRing* ring_;
    Ref<Node> inside_; // holds the face, or whoever passes by
    Ref<Node> invitation_;
};

} // namespace ludo
