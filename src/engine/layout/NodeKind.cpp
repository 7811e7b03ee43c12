/*
 * Looks up an attribute by its exact name, searching attributes_ from the front.
 */
#include "engine/layout/NodeKind.h"

#include <algorithm>

bool NodeKind::hasAttribute(const std::string& name) const
{
    return std::any_of(attributes_.begin(), attributes_.end(),
                       [&](const Attribute& attribute) { return attribute.name == name; });
}
