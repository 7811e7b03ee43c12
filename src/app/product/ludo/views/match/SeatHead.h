#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/TurnRing.h"

#include <functional>
#include <vector>

namespace ludo {

class PlayerInfo;

/// The face of whoever sits at a seat, and what hangs on it: the ring that counts down the turn, the team, the rank,
/// and the sign that they have left.
class SeatHead : public LayoutParts {
public:
    /// `target` is the seat in the scene's layout.
    SeatHead(Node& target, int viewSeat);

    void show(const PlayerInfo& player, bool isTeam);
    /// Removes the face and the team.
    void clear();
    void removeFace();
    void showLeft();
    /// Shows a rank. Returns the signs of it: a crown for the first, and a medal for the first three.
    std::vector<Node*> showPlace(int place);

    /// Lets faces pass by, while the server looks for somebody to sit here.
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
    Ref<Node> inside_;
    Ref<Node> invitation_;
};

} // namespace ludo
