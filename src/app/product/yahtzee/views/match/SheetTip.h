#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace yahtzee {

/// Explains a sign of the score sheet, below which it hangs.
class SheetTip : public Node {
public:
    /// `place` on the screen.
    SheetTip(std::string text, Vec2 place) : text_(std::move(text)), place_(place) {}

protected:
    void onEnter() override;

private:
    const std::string text_;
    const Vec2 place_;
};

} // namespace yahtzee
