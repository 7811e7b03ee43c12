#include "app/product/ludo/views/match/LudoSelectView.h"

#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kAbovePiece = 45;
constexpr float kScreenMargin = 10;
constexpr float kButton = 74;

} // namespace

LudoSelectView::LudoSelectView(Place place, std::vector<int> values, int seat)
    : place_(std::move(place)), throw_list_(std::move(values)), seat_(std::to_string(seat))
{
    std::sort(throw_list_.rbegin(), throw_list_.rend());
    throw_list_.erase(std::unique(throw_list_.begin(), throw_list_.end()), throw_list_.end());
}

void LudoSelectView::onEnter()
{
    Node* panel = add(Layout::loadNode("layout/ludo/Node_Select_Card.csb"));
    auto* bg = panel->find<NineSlice>("bg");
    auto* pointer = panel->find<Sprite>("side_bar");
    bg->setPicture("#select_bg_" + seat_ + ".png");
    pointer->setPicture("#select_slide_" + seat_ + ".png");
    bg->setSize({97 * float(throw_list_.size()) + 10, bg->size().height});
    node_bg = bg;
    fitToScreen([this, panel] { standAbove(*panel); });

    for (size_t i = 0; i < throw_list_.size(); ++i) {
        Node* button = bg->add(Layout::loadNode("layout/ludo/Node_Select_Grid.csb"));
        button->setPosition(placeOf(i));
        auto* item = button->find<NineSlice>("item");
        item->setPicture("#select_slide_bg_" + seat_ + ".png");
        item->setSize({kButton, kButton});
        if (i < 2) // the tutorial points only at the first two values
            item->setTag(GuideAnchorTags::FirstValue + int(i));
        button->find<Label>("ttf")->setText(std::to_string(throw_list_[i]));
        addClickEventListener(item, [this, value = throw_list_[i]] { callback(value); });
    }
}

void LudoSelectView::standAbove(Node& panel) const
{
    panel.setPosition(place_() + Vec2{0, kAbovePiece});
    const float half = node_bg->size().width / 2 + kScreenMargin, x = panel.position().x;
    const float beyond = x + half - Stage::get().size().width;
    node_bg->setPosition(beyond > 0 ? -beyond : std::max(half - x, 0.0f), node_bg->position().y);
}

Vec2 LudoSelectView::placeOf(size_t index) const
{
    const float count = float(throw_list_.size()), width = node_bg->size().width;
    return {width / 2 + (float(index) - (count - 1) / 2) * (width - 10) / count, 60};
}

} // namespace ludo
