#pragma once

#include "engine/scene/Node.h"

#include <string>

class Sprite;

/// Shows a player in his place in a layout: the ring "head_box_my" or "head_box_other", and his avatar in "head_node".
/// What the layout has not got is left out.
Sprite* showPlayerInSlot(Node& slot, long long playerId, const std::string& icon);
