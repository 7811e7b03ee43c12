#pragma once

#include "engine/scene/Node.h"

#include <string>

class Sprite;

/// Shows a player in his place in a layout: the ring "head_box_my" or "head_box_other", and in "head_node" his avatar
/// in the shape of `mask`, which gives its size too. What the layout has not got is left out.
Sprite* showPlayerInSlot(Node& slot, long long playerId, const std::string& icon, std::unique_ptr<Node> mask);
