#include "app/product/baloot/views/table/CardNode.h"
#include "engine/scene/Places.h"

#include <cmath>

namespace baloot {

namespace {

struct Look {
    float scale;
    float rotation; // degrees, clockwise
};

Look lookOf(const Node& node)
{
    const Affine map = node.screenTransform();
    return {std::hypot(map.a, map.b), -std::atan2(map.b, map.a) * 180 / float(M_PI)};
}

} // namespace

std::string CardNode::pictureOf(int card)
{
    const std::string name = std::to_string(card);
    return "#baloot_poker_" + std::string(3 - std::min<size_t>(name.size(), 3), '0') + name + ".png";
}

void CardNode::turnTo(int card)
{
    card_ = card;
    setPicture(pictureOf(card));
    setSize(kSize);
}

void CardNode::setLit(bool lit, bool isDark)
{
    lit_ = lit;
    setColor(lit || !isDark ? Color::white() : Color(127, 127, 127));
}

void CardNode::moveAsItIs(Node& parent, int z)
{
    const Look own = lookOf(*this), other = lookOf(parent);
    const Vec2 place = middleOf(*this);
    moveTo(parent, z);
    setPosition(parent.toLocal(place));
    setScale(own.scale / other.scale);
    setRotation(own.rotation - other.rotation);
}

} // namespace baloot
