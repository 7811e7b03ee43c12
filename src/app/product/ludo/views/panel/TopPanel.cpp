#include "app/product/ludo/views/panel/TopPanel.h"

#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

namespace ludo {

namespace {

constexpr float kBelowButton = 50;
constexpr float kLife = 5;
/// It would otherwise touch the round corner.
constexpr float kFromCorner = 3;

} // namespace

TopPanel::TopPanel(const Node& button)
    : PopUpBase(true),
      hook_(button.toScreen({button.size().width / 2, button.size().height / 2}) - Vec2{0, kBelowButton})
{
}

void TopPanel::open(const std::string& layout, const std::string& area, std::function<void()> onOpened)
{
    panel_ = add(Layout::loadNode(layout));
    node_bg = panel_->find(area);
    const float half = node_bg->size().width / 2;
    const float beyondRight = hook_.x + half - Stage::get().size().width, beyondLeft = half - hook_.x;
    panel_->setPosition(hook_);
    if (beyondRight > 0) {
        panel_->setPosition(hook_ - Vec2{beyondRight, 0});
        pointAt(beyondRight - kFromCorner);
    } else if (beyondLeft > 0) {
        panel_->setPosition(hook_ + Vec2{beyondLeft, 0});
        pointAt(kFromCorner - beyondLeft);
    }
    Function_FadeOutIn(panel_, 0.2f, std::move(onOpened));
    delayCallBack(this, kLife, [this] { remove(); });
}

void TopPanel::show(const std::string& name, const std::string& key, float width)
{
    GlobalLoadLanguageHandle(&part(name), key, false, true);
    if (width > 0)
        fitText(dynamic_cast<Label&>(part(name)), width);
}

void TopPanel::pointAt(float x)
{
    Node& pointer = part("side_bar");
    pointer.setPosition(x, pointer.position().y);
}

} // namespace ludo
