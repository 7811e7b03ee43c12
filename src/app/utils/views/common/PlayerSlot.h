#pragma once

#include "engine/scene/Node.h"

#include <string>

class Sprite;

/// Shows a player in a place of a layout: the ring "head_box_my" or "head_box_other", and the avatar in "head_node".
/// Parts that the layout lacks are left out.
Sprite* showPlayerInSlot(Node& slot, long long playerId, const std::string& icon);
