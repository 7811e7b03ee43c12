#pragma once

#include "engine/scene/Node.h"

/// A plate that shows what a gift is worth.
class GiftFloat : public Node {
public:
    GiftFloat(Vec2 head, long long flowers, float rise) : flowers_(flowers), rise_(rise) { setPosition(head); }

protected:
    void onEnter() override;

private:
    long long flowers_;
    float rise_;
};
