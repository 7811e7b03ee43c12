#include "engine/layout/Placement.h"

#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/NodeExtras.h"

#include <cmath>

namespace {

/// The size of a node or, for a label, of the box in which its text wraps: the label's own size follows from the text.
Size givenSize(const Node& node)
{
    auto* label = dynamic_cast<const Label*>(&node);
    return label ? label->box() : node.size();
}

/// Whether the node is a sprite as large as its picture. Such a sprite must not grow with a parent that has the same
/// size by chance.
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

/// Makes a position that code has chosen follow the parent's size, `room`. The node keeps its distance from the nearest
/// edge or the middle; or from `wanted`, its position in the file, if that also follows the size and is near.
Length placeOf(float place, float room, Length wanted)
{
    if (wanted.relative() && std::fabs(wanted.of(room) - place) < room / 4)
        return {place - wanted.share * room, wanted.share};
    const float share = place < room / 4 ? 0 : place > room * 3 / 4 ? 1 : 0.5f;
    return {place - share * room, share};
}

} // namespace

void Placement::set(Node& node, Side side, Length length)
{
    if (!length.relative())
        write(node, side, length.points);
    of(node).rules_[side] = {length};
}

void Placement::setWidest(Node& node, float points)
{
    of(node).rules_[Width].most = points;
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
    fitChildren(root);
    for (Node* child : root.ownChildren())
        fit(*child);
}

void Placement::fitChildren(Node& parent)
{
    for (Node* child : parent.ownChildren())
        if (child->extras_ && child->extras_->placement)
            fitInto(*child, parent.roomInside());
}

void Placement::fitInto(Node& node, Size parent)
{
    const bool wasPlaced = node.placed_;
    for (Side side : kSides)
        if (Rule* rule = ruleOf(node, side))
            rule->apply(node, side, parent);
    node.placed_ = wasPlaced;
}

void Placement::scale(Node& node, Size before, Size now)
{
    for (Side side : {X, Y}) {
        const float from = along(before, side), to = along(now, side);
        if (!ruleOf(node, side))
            write(node, side, from > 0 ? read(node, side) * to / from : to / 2);
    }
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
    write(node, side, std::min(length.of(along(parent, side)), most));
    applied = read(node, side);
    wasApplied = true;
}

// ---- When the window has taken another shape

void Placement::followScreen(Node& scene, Size before, Size now)
{
    noteBelow(scene, before);
    followBelow(scene, now);
}

/// The size that a node's children follow. A mere group, without size and position, counts as large as its parent.
Size Placement::roomIn(const Node& node, Size around)
{
    return node.size() == Size{} && node.position() == Vec2{} ? around : node.roomInside();
}

void Placement::noteBelow(const Node& parent, Size inside)
{
    for (Node* child : parent.ownChildren()) {
        if (&parent.home() == &parent) // not in a scroll view, which places its parts itself
            for (Side side : kSides)
                note(*child, side, along(inside, side));
        noteBelow(*child, roomIn(*child, inside));
    }
}

void Placement::note(Node& node, Side side, float room)
{
    node.placed_ = false;
    Placement* known = node.extras_ ? node.extras_->placement.get() : nullptr;
    const float value = read(node, side);
    if (known && known->kept_[side].value == value && known->kept_[side].room == room)
        return; // unchanged since the window last changed, so what was noted then still holds
    const bool isPlace = side == X || side == Y;
    const bool fills = !isPlace && value == room && room > 0 && !hasPicturesSize(node);
    const Length length = isPlace ? placeOf(value, room, known ? known->rules_[side].length : Length())
                                  : Length{fills ? 0 : value, fills ? 1.0f : 0};
    if (known || value != 0)
        of(node).kept_[side] = {length, value, room};
}

void Placement::followBelow(const Node& parent, Size inside)
{
    const std::vector<Node*> children = parent.ownChildren();
    if (&parent.home() == &parent)
        for (Node* child : children)
            follow(*child, inside);
    for (Node* child : children) {
        if (child->parent_ != &parent) // a callback has removed the child
            continue;
        followBelow(*child, roomIn(*child, inside));
        if (child->extras_)
            callHooks(*child, inside);
    }
}

void Placement::callHooks(Node& node, Size around)
{
    for (const auto& hook : std::vector<std::function<void()>>(node.extras_->screenChanged)) {
        const Size before = roomIn(node, around);
        guarded(hook);
        if (const Size now = roomIn(node, around); now != before)
            followBelow(node, now);
    }
}

/// Gives a node its size and position on the new screen. The node keeps its position if code has placed it since the
/// window changed, as a list places its rows.
void Placement::follow(Node& node, Size room)
{
    if (!node.extras_ || !node.extras_->placement)
        return;
    const auto follow = [&](Side side, bool isFree) {
        if (Rule* rule = ruleOf(node, side))
            rule->apply(node, side, room);
        else if (isFree && !hasOwnPoints(node, side))
            node.extras_->placement->kept_[side].apply(node, side, along(room, side));
    };
    follow(Width, true);
    follow(Height, true);
    const bool isPlaced = node.placed_; // read only now: the new size may have made a list place the node
    follow(X, !isPlaced);
    follow(Y, !isPlaced);
    node.placed_ = isPlaced;
}

void Placement::Kept::apply(Node& node, Side side, float now)
{
    if (room == now || value != read(node, side))
        return;
    if (length.relative())
        write(node, side, length.of(now));
    value = read(node, side);
    room = now;
}

bool Placement::hasOwnPoints(const Node& node, Side side)
{
    const Length& length = node.extras_->placement->rules_[side].length;
    return !length.relative() && length.points == read(node, side);
}

// ---- Reading from the right

/// Sets how a node is mirrored. Parts that lie at a share of the node's size, as a button's title may, also change
/// sides within the node.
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
    node.setRotation(-node.rotation());
    if (mirror_ != Mirror::Picture)
        return;
    if (auto* sprite = dynamic_cast<Sprite*>(&node))
        sprite->setFlip(!sprite->flipX(), sprite->flipY());
    else
        node.setScale(-node.scaleX(), node.scaleY());
}
