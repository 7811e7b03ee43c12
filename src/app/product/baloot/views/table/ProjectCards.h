#pragma once

#include "app/product/baloot/model/Projects.h"
#include "engine/scene/Node.h"

namespace baloot {

/// Projects that a player shows to the others. They lie near that player's seat, and disappear after some seconds.
class ProjectCards : public Node {
public:
    /// `lift`: by how many points the player's own projects lie higher than usual, as the hand does in a tournament.
    ProjectCards(Projects projects, int viewSeat, float lift = 0);

    static std::unique_ptr<Node> makeCard(int card);

protected:
    void onEnter() override;

private:
    void place();

    Projects projects_;
    const int viewSeat_;
    const float lift_;
};

} // namespace baloot
