#include "app/product/ludo/views/match/LudoSelectView.h"

#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/utils/common/Layout.h"
#include "engine/base/Errors.h"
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

LudoSelectView::LudoSelectView(Vec2 place, std::vector<int> values, int viewSeat)
    : place_(place + Vec2{0, kAbovePiece}), throw_list_(std::move(values)), seat_(std::to_string(viewSeat))
{
    std::sort(throw_list_.rbegin(), throw_list_.rend());
    throw_list_.erase(std::unique(throw_list_.begin(), throw_list_.end()), throw_list_.end());
}

void LudoSelectView::onEnter()
{
    Node* panel = add(Layout::loadNode("layout/ludo/Node_Select_Card.csb"));
    panel->setPosition(place_);
    auto* bg = panel->find<NineSlice>("bg");
    auto* pointer = panel->find<Sprite>("side_bar");
    bg->setPicture("#select_bg_" + seat_ + ".png");
    pointer->setPicture("#select_slide_" + seat_ + ".png");
    bg->setSize({97 * float(throw_list_.size()) + 10, bg->size().height});
    node_bg = bg;

    // It stays on the screen, and its pointer on the piece.
    const float left = bg->toScreen({0, 0}).x - kScreenMargin;
    const float right = bg->toScreen({bg->size().width, 0}).x + kScreenMargin - Stage::get().size().width;
    const float shift = right > 0 ? -right : left < 0 ? -left : 0;
    bg->setPosition(bg->position() + Vec2{shift, 0});

    for (size_t i = 0; i < throw_list_.size(); ++i) {
        Node* button = bg->add(Layout::loadNode("layout/ludo/Node_Select_Grid.csb"));
        button->setPosition(placeOf(i));
        auto* item = button->find<NineSlice>("item");
        item->setPicture("#select_slide_bg_" + seat_ + ".png");
        item->setSize({kButton, kButton});
        if (i < 2) // the tutorial points at no others
            item->setTag(GuideAnchorTags::FirstValue + int(i));
        button->find<Label>("ttf")->setText(std::to_string(throw_list_[i]));
    }
}

Vec2 LudoSelectView::placeOf(size_t index) const
{
    const float count = float(throw_list_.size()), width = node_bg->size().width;
    return {width / 2 + (float(index) - (count - 1) / 2) * (width - 10) / count, 60};
}

void LudoSelectView::onTouchEndedHandle(bool inside, std::optional<Vec2> point)
{
    if (!inside)
        return PopUpBase::onTouchEndedHandle(inside, point);
    for (size_t i = 0; point && i < throw_list_.size(); ++i) {
        const Vec2 away = *point - placeOf(i);
        if (std::max(std::fabs(away.x), std::fabs(away.y)) <= kButton / 2)
            return notify(callback, throw_list_[i]);
    }
}

} // namespace ludo
