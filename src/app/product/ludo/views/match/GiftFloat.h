#pragma once

#include "engine/scene/Node.h"

namespace ludo {

/// Shows what a gift is worth: a plate that rises from a head and goes.
class GiftFloat : public Node {
public:
    explicit GiftFloat(long long flowers) : flowers_(flowers) {}

protected:
    void onEnter() override;

private:
    long long flowers_;
};

} // namespace ludo
