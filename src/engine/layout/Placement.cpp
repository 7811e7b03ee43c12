#include "engine/layout/Placement.h"

#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/NodeExtras.h"

namespace {

/// The size that was asked for: that of a label follows from its text, what one sets is the box that it wraps in.
Size givenSize(const Node& node)
{
    auto* label = dynamic_cast<const Label*>(&node);
    return label ? label->box() : node.size();
}

/// It is as wide or as high as its parent only by chance.
bool hasPicturesSize(const Node& node)
{
    auto* sprite = dynamic_cast<const Sprite*>(&node);
    return sprite && sprite->frame() && sprite->frame()->size == sprite->size();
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

constexpr Placement::Side kSides[] = {Placement::Width, Placement::Height, Placement::X, Placement::Y};

float along(Size size, Placement::Side side)
{
    return side == Placement::X || side == Placement::Width ? size.width : size.height;
}

/// A place at the same distance from the nearest edge or the middle.
float kept(float place, float before, float now)
{
    if (place < before / 4)
        return place;
    return place > before * 3 / 4 ? place + now - before : place + (now - before) / 2;
}

} // namespace

void Placement::set(Node& node, Side side, Length length)
{
    if (!length.relative())
        write(node, side, length.points);
    of(node).rules_[side] = {length};
}

Placement& Placement::of(Node& node)
{
    auto& placement = node.extras().placement;
    if (!placement)
        placement = std::make_shared<Placement>();
    return *placement;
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
    for (Side side : kSides)
        if (Rule* rule = ruleOf(node, side))
            rule->apply(node, side, parent);
}

Placement::Rule* Placement::ruleOf(const Node& node, Side side)
{
    if (!node.extras_ || !node.extras_->placement)
        return nullptr;
    Rule& rule = node.extras_->placement->rules_[side];
    const bool isOverruled = rule.wasApplied && read(node, side) != rule.applied;
    return rule.length.relative() && !isOverruled ? &rule : nullptr;
}

void Placement::Rule::apply(Node& node, Side side, Size parent)
{
    write(node, side, length.of(along(parent, side)));
    applied = read(node, side);
    wasApplied = true;
}

// ---- Another screen

void Placement::followScreen(Node& parent, Size before, Size now)
{
    for (Node* child : parent.home().ownChildren()) {
        const Size inside = child->home().size();
        follow(*child, before, now);
        const bool isMereGroup = inside == Size{} && child->position() == Vec2{};
        if (isMereGroup)
            followScreen(*child, before, now);
        else if (child->home().size() != inside)
            followScreen(*child, inside, child->home().size());
    }
}

/// In points, and it still has them: then another screen changes nothing.
bool Placement::hasOwnPoints(const Node& node, Side side)
{
    if (!node.extras_ || !node.extras_->placement)
        return false;
    const Length& length = node.extras_->placement->rules_[side].length;
    return !length.relative() && length.points == read(node, side);
}

void Placement::follow(Node& node, Size before, Size now)
{
    for (Side side : kSides) {
        const float from = along(before, side), to = along(now, side), value = read(node, side);
        if (Rule* rule = ruleOf(node, side))
            rule->apply(node, side, now);
        else if (from != to)
            write(node, side,
                  hasOwnPoints(node, side)                  ? value
                  : side == X || side == Y                  ? kept(value, from, to)
                  : value == from && !hasPicturesSize(node) ? to
                                                            : value);
    }
    if (node.extras_)
        for (const auto& hook : std::vector<std::function<void()>>(node.extras_->screenChanged))
            guarded(hook);
}

// ---- The other side

/// The title of a button goes along when the file has placed it.
void Placement::setMirror(Node& node, Mirror mirror)
{
    if (mirror == Mirror::No)
        return;
    of(node).mirror_ = mirror;
    for (Node* part : node.ownChildren())
        if (part->extras_ && part->extras_->placement && part->extras_->placement->isPlaced())
            of(*part).mirror_ = Mirror::Place;
}

void Placement::changeSides(Node& parent, bool fromRight)
{
    for (Node* child : parent.ownChildren()) {
        Placement* placement = child->extras_ ? child->extras_->placement.get() : nullptr;
        if (placement && placement->mirror_ != Mirror::No && placement->isMirrored_ != fromRight)
            placement->changeSide(*child, parent.size());
        changeSides(*child, fromRight);
    }
}

void Placement::changeSide(Node& node, Size parent)
{
    isMirrored_ = !isMirrored_;
    const Rule* rule = ruleOf(node, X);
    const Length place = rule ? rule->length : Length{node.position().x};
    rules_[X] = {{-place.points, 1 - place.share}};
    rules_[X].apply(node, X, parent);
    node.setAnchor({1 - node.anchor().x, node.anchor().y});
    if (mirror_ != Mirror::Picture)
        return;
    if (auto* sprite = dynamic_cast<Sprite*>(&node))
        sprite->setFlip(!sprite->flipX(), sprite->flipY());
    else
        node.setScale(-node.scaleX(), node.scaleY());
}
