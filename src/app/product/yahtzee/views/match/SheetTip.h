#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace yahtzee {

/// Explains a sign of the score sheet, or a player. It hangs below that.
class SheetTip : public Node {
public:
    /// `place` in what it explains.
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
