#include "engine/layout/Placement.h"

#include "engine/nodes/Label.h"
#include "engine/scene/NodeExtras.h"

namespace {

/// The size that was asked for: that of a label follows from its text, what one sets is the box that it wraps in.
Size givenSize(const Node& node)
{
    auto* label = dynamic_cast<const Label*>(&node);
    return label ? label->box() : node.size();
}

float read(const Node& node, Placement::Side side)
{
    switch (side) {
    case Placement::X: return node.position().x;
    case Placement::Y: return node.position().y;
    case Placement::Width: return givenSize(node).width;
    case Placement::Height: return givenSize(node).height;
    }
    return 0;
}

void write(Node& node, Placement::Side side, float value)
{
    switch (side) {
    case Placement::X: node.setPosition(value, node.position().y); break;
    case Placement::Y: node.setPosition(node.position().x, value); break;
    case Placement::Width: node.setSize({value, givenSize(node).height}); break;
    case Placement::Height: node.setSize({givenSize(node).width, value}); break;
    }
}

} // namespace

void Placement::set(Node& node, Side side, Length length)
{
    if (!length.relative()) {
        write(node, side, length.points);
        return;
    }
    auto& placement = node.extras().placement;
    if (!placement)
        placement = std::make_shared<Placement>();
    placement->rules_[side] = {length};
}

void Placement::fit(Node& root)
{
    for (Node* child : root.ownChildren()) {
        if (child->extras_ && child->extras_->placement) // else nobody needs to measure the root
            fitInto(*child, root.size());
        fit(*child);
    }
}

void Placement::fitInto(Node& node, Size parent)
{
    if (!node.extras_ || !node.extras_->placement)
        return;
    for (Side side : {Width, Height, X, Y}) {
        Rule& rule = node.extras_->placement->rules_[side];
        if (!rule.length.relative() || (rule.wasApplied && read(node, side) != rule.applied))
            continue;
        write(node, side, rule.length.of(side == X || side == Width ? parent.width : parent.height));
        rule.applied = read(node, side);
        rule.wasApplied = true;
    }
}
