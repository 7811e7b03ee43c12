#include "app/product/yahtzee/views/match/SheetTip.h"

#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr float kTipAir = 64, kLeastHeight = 126;
constexpr float kMargin = 10;

} // namespace

void SheetTip::onEnter()
{
    Node* bubble = add(Layout::loadNode("layout/yahtzee/Node_Yahtzee_Tip.csb"));
    showText(*bubble, "ttf", text_);
    const Size size = bubble->size();
    bubble->setSize({size.width, std::max(bubble->find("ttf")->size().height + kTipAir, kLeastHeight)});
    bubble->fitToScreen([this, bubble, pointer = bubble->anchor().x] { hang(*bubble, pointer); });
}

/// Hangs the bubble below what it explains, and mirrors it where the screen has no room on the right. `pointer`: where
/// the bubble's pointer lies without mirroring, from 0 at the left edge to 1 at the right edge.
void SheetTip::hang(Node& bubble, float pointer) const
{
    if (!explained_)
        return;
    const Vec2 place = explained_->toScreen(place_);
    const float width = bubble.size().width;
    const bool hasRoom = place.x + (1 - pointer) * width <= Stage::get().size().width - kMargin;
    dynamic_cast<NineSlice&>(bubble).setPicture(hasRoom ? "#ya_tip_bg.png" : "#ya_tip_bg_right.png");
    const float left = std::max(place.x - (hasRoom ? pointer : 1 - pointer) * width, kMargin);
    bubble.setAnchor({(place.x - left) / width, 1});
    bubble.setPosition(parent()->toLocal(place));
}

} // namespace yahtzee
