#pragma once

#include "app/utils/config/ContentField.h"
#include "engine/base/Geometry.h"

/// One overlay of a game's tutorial. What a `type` means is up to the game's tutorial.
struct GuideStep {
    int step = rowKey();
    int type = field("type");
    /// Tag of the node to show; 0 when the overlay points at nothing.
    int tag = field("tag");
    /// Text keys. A dialog shows all, one after another; an overlay that points at a node shows the first.
    std::vector<std::string> text = field("text").textKey();
    /// Points by which the hole in the overlay is larger than the node, which stays in the middle of the hole.
    int extend_left = field("extend_left");
    int extend_right = field("extend_right");
    int extend_up = field("extend_up");
    int extend_down = field("extend_down");
    /// 1 when the player is to see what lies around the node, too.
    int surroundings = field("surroundings").optional();
    /// 1 when the player has to rub over the node: the touch may then begin beside it.
    int rubbed = field("rubbed").optional();
    /// The hole is made as if the node had this scale; 0 for its real scale.
    float scale = field("scale");
    /// Reserved: nobody uses this.
    Vec2 offset = field("offset").optional();
    /// The finger's position in shares of the hole's width and height from its lower left corner. When empty, the
    /// finger is at a corner of the node. A third number 1 means no finger.
    std::vector<float> fingerPos = field("fingerPos");
    int textBelow = field("textBelow").optional();
    /// Tag of a node that the player is looking at: it stays bright, its buttons work, and the text lies beside it. 0
    /// for none.
    int spared = field("spared").optional();
    /// The step at which the dice game's tutorial goes on after an interruption at this step; 0 for this step itself.
    int backStep = field("backStep");
    /// Drawing order of the overlay; 0 for the usual one.
    int target_tag = field("target_tag");
};
