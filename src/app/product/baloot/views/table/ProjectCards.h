#pragma once

#include "app/product/baloot/model/Projects.h"
#include "engine/scene/Node.h"

namespace baloot {

/// Projects that a player shows to the others. They lie beside that player's seat, and disappear after some seconds.
class ProjectCards : public Node {
public:
    /// `lift`: how much higher than usual the projects lie, since the player's own hand does.
    ProjectCards(Projects projects, int viewSeat, float lift = 0);

    /// Makes a small card that shows only its rank and suit.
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
