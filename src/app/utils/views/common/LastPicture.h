#pragma once

#include "engine/nodes/Sprite.h"

#include <memory>

/// Makes a picture of a view that is just leaving the stage, with which its parent can show how it goes. The picture is
/// as large as the screen. Returns null if the player has not seen the view, or does not see its parent.
std::unique_ptr<Sprite> lastPictureOf(const Node& view);
