#include "engine/layout/NodeKind.h"
#include "engine/layout/Placement.h"
#include "engine/nodes/Sprite.h"
#include "engine/render/Pictures.h"

#include <algorithm>

namespace {

template <Placement::Side side> void place(Node& node, Length length)
{
    Placement::set(node, side, length);
}

/// What every node has.
const NodeKind& plainNode()
{
    static const NodeKind node =
        KindOf<Node>("Node")
            .with("name", &Node::setName)
            .with("tag", &Node::setTag)
            .with("z", &Node::setZ)
            .with("anchor", &Node::setAnchor)
            .with("width", place<Placement::Width>)
            .with("height", place<Placement::Height>)
            .with("x", place<Placement::X>)
            .with("y", place<Placement::Y>)
            .with("scale", [](Node& node, float scale) { node.setScale(scale); })
            .with("scaleX", [](Node& node, float scale) { node.setScale(scale, node.scaleY()); })
            .with("scaleY", [](Node& node, float scale) { node.setScale(node.scaleX(), scale); })
            .with("rotation", &Node::setRotation)
            .with("visible", &Node::setVisible)
            .with("opacity", &Node::setOpacity)
            .with("cascadesOpacity", &Node::setCascadesOpacity)
            .with("color", &Node::setColor)
            .with("grey", &Node::setGrey);
    return node;
}

std::vector<NodeKind> listKinds()
{
    std::vector<NodeKind> kinds{
        KindOf<Node>("Animation").with("sheet", [](Node&, const std::string& sheet) { Pictures::loadSheet(sheet); }),
        KindOf<Sprite>("Sprite").with("picture",
                                      [](Sprite& sprite, const PictureName& name) { sprite.setPicture(name); }),
    };
    for (NodeKind& kind : kinds)
        kind.inherit(plainNode());
    kinds.push_back(plainNode());
    return kinds;
}

} // namespace

const NodeKind* NodeKind::find(const std::string& element)
{
    static const std::vector<NodeKind> kinds = listKinds();
    auto found = std::find_if(kinds.begin(), kinds.end(), [&](const NodeKind& kind) { return kind.name_ == element; });
    return found == kinds.end() ? nullptr : &*found;
}

bool NodeKind::hasAttribute(const std::string& name) const
{
    return std::any_of(attributes_.begin(), attributes_.end(),
                       [&](const Attribute& attribute) { return attribute.name == name; });
}

void NodeKind::inherit(const NodeKind& base)
{
    attributes_.insert(attributes_.end(), base.attributes_.begin(), base.attributes_.end());
}
