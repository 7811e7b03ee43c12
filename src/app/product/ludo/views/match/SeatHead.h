#pragma once

#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/match/TurnRing.h"
#include "engine/nodes/Sprite.h"

#include <functional>
#include <vector>

namespace ludo {

class PlayerInfo;

/// Shows a player's face in `ring`, which takes on their colour. Who has no picture is shown as one of their pieces.
void showFace(Sprite& ring, const PlayerInfo& player);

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
    /// Shows a rank: a crown for the first, and a medal for the first three. Returns false if it shows already, or if
    /// `place` is 0.
    bool showPlace(int place);
    /// Lets the crown, or the medal of another rank, fly to the head from above the seat's title. Calls `onLanded` when
    /// it is there.
    void fetchSigns(std::function<void()> onLanded);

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
    int place_ = 0;
    std::vector<Ref<Node>> signs_; // of the rank
};

} // namespace ludo
