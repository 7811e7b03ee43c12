#pragma once

#include "app/utils/config/ContentField.h"
#include "engine/base/Geometry.h"

/// One overlay of a game's tutorial. Each game's tutorial controller says what the types mean to it.
struct GuideStep {
    int step = rowKey();
    int type = field("type");
    /// Tag of the node to show; 0 when the overlay points at nothing.
    int tag = field("tag");
    /// Text keys, shown one after another.
    std::vector<std::string> text = field("text").textKey();
    /// Points added to the hole around the node.
    int extend_left = field("extend_left");
    int extend_right = field("extend_right");
    int extend_up = field("extend_up");
    int extend_down = field("extend_down");
    /// 1 when the step is about what lies around the node, too, such as the square of a piece.
    int surroundings = field("surroundings").optional();
    /// 1 when the player rubs over the node, wherever the finger comes from.
    int rubbed = field("rubbed").optional();
    /// Size of the hole against the node's; 0 takes the node's own scale.
    float scale = field("scale");
    /// Shifts the hole.
    Vec2 offset = field("offset").optional();
    /// The finger's position in shares of the hole's width and height from its lower left corner. When empty, the
    /// finger is at a corner of the node. A third number 1 means no finger.
    std::vector<float> fingerPos = field("fingerPos");
    /// 1 when the words stand below the node, since what lies above it matters, too.
    int textBelow = field("textBelow").optional();
    /// Where a tutorial that was left at this step begins again.
    int backStep = field("backStep");
    /// Drawing order of the mask; 0 is the usual one.
    int target_tag = field("target_tag");
};
