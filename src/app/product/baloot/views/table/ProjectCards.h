#pragma once

#include "app/product/baloot/model/Projects.h"
#include "engine/scene/Node.h"

namespace baloot {

/// Projects that a player shows to the others, beside his seat. They go by themselves.
class ProjectCards : public Node {
public:
    /// `lift`: by how much the player's own hand lies higher than usual, and the projects before it.
    ProjectCards(Projects projects, int viewSeat, float lift = 0);

    /// A card as small as it can be read.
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
