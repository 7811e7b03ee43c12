#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace yahtzee {

/// A bubble that explains a sign of the score sheet, or a player, and hangs below it.
class SheetTip : public Node {
public:
    /// The bubble points at `place`, in the coordinates of `explained`.
    SheetTip(std::string text, const Node& explained, Vec2 place)
        : text_(std::move(text)), explained_(&explained), place_(place)
    {
    }

protected:
    void onEnter() override;

private:
    void hang(Node& bubble, float pointer) const;

    const std::string text_;
    const Ref<const Node> explained_;
    const Vec2 place_;
};

} // namespace yahtzee
