#include "app/product/yahtzee/views/match/SheetTip.h"

#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/LayoutFile.h"
#include "engine/nodes/Label.h"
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
    LayoutFile::fit(*bubble);

    // The pointer stays at the sign.
    const float right = Stage::get().size().width - kMargin;
    const float left = std::min(place_.x - bubble->anchor().x * size.width, right - size.width);
    bubble->setAnchor({(place_.x - left) / size.width, 1});
    bubble->setPosition(parent()->toLocal(place_));
}

} // namespace yahtzee
