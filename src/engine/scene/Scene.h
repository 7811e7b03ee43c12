#pragma once

#include "engine/scene/Node.h"

/// The root of what is on the screen: see Stage::show.
class Scene : public Node {
public:
    explicit Scene(std::string name = {}) { setName(std::move(name)); }
};
