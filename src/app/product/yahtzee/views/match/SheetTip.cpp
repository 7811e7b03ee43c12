#include "app/product/yahtzee/views/match/SheetTip.h"

#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/LayoutFile.h"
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
    const float width = bubble->size().width;

    // The pointer stays at the sign, so the bubble opens to the side that has room.
    float pointer = bubble->anchor().x * width;
    if (place_.x - pointer + width > Stage::get().size().width - kMargin) {
        dynamic_cast<NineSlice&>(*bubble).setPicture("#ya_tip_bg_right.png");
        pointer = width - pointer;
    }
    const float left = std::max(place_.x - pointer, kMargin);
    bubble->setSize({width, std::max(bubble->find("ttf")->size().height + kTipAir, kLeastHeight)});
    LayoutFile::fit(*bubble);
    bubble->setAnchor({(place_.x - left) / width, 1});
    bubble->setPosition(parent()->toLocal(place_));
}

} // namespace yahtzee
