#pragma once

#include "app/product/baloot/model/Projects.h"
#include "engine/scene/Node.h"

namespace baloot {

/// Projects that a player shows to the others, beside his seat. They go by themselves.
class ProjectCards : public Node {
public:
    ProjectCards(Projects projects, int viewSeat);

    /// A card as small as it can be read.
    static std::unique_ptr<Node> makeCard(int card);

protected:
    void onEnter() override;

private:
    void place();

    Projects projects_;
    const int viewSeat_;
};

} // namespace baloot
