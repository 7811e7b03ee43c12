#pragma once

#include "engine/scene/Node.h"

namespace ludo {

/// Shows what a gift is worth: a plate that rises from a head and goes.
class GiftFloat : public Node {
public:
    GiftFloat(Vec2 head, long long flowers) : flowers_(flowers) { setPosition(head); }

protected:
    void onEnter() override;

private:
    long long flowers_;
};

} // namespace ludo
