#include "engine/layout/Blueprint.h"

std::unique_ptr<Node> Blueprint::build() const
{
    auto node = kind->make();
    furnish(*node);
    return node;
}

void Blueprint::furnish(Node& node) const
{
    for (const NodeKind::Setter& set : setters)
        set(node);
    for (const Blueprint& child : children)
        kind->adopt(node, child.build());
}
