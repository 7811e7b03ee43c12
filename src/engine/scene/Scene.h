#pragma once

#include "engine/scene/Node.h"

/// The root of what is on the screen. Only one scene is on stage at a time (Stage::show).
class Scene : public Node {
public:
    explicit Scene(std::string name = {}) { setName(std::move(name)); }
};
