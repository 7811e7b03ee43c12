#include "app/product/ludo/views/panel/TopPanel.h"

#include "app/Globals.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kBelowButton = 50;
constexpr float kLife = 5;
constexpr float kCorner = 48;
/// How far the pointer moves to the left when the panel lies at the right edge of the screen, to keep off the panel's
/// rounded corner.
constexpr float kFromCorner = 3;

} // namespace

TopPanel::TopPanel(const Node& button) : button_(&button) {}

void TopPanel::open(const std::string& layout, const std::string& area, std::function<void()> onOpened)
{
    layout_ = add(Layout::loadNode(layout));
    node_bg = layout_->find(area);
    if (LANGUAGE == "ar")
        for (Node* row : node_bg->children())
            GlobalViewFlipping(row);
    fitToScreen([this, pointer = part("side_bar").position().x] { hang(pointer); });
    Function_FadeOutIn(layout_, 0.2f, std::move(onOpened));
    delayCallBack(this, kLife, [this] { remove(); });
}

void TopPanel::show(const std::string& name, const std::string& key, float width) const
{
    showText(*this, name, LudoConfigHelp::getTip(key), width);
}

void TopPanel::hang(float pointer) const
{
    if (!button_)
        return;
    const Vec2 hook = middleOf(*button_) - Vec2{0, kBelowButton};
    layout_->setPosition(hook);
    const float width = node_bg->size().width;
    const float left = node_bg->toScreen({}).x, beyond = left + width - Stage::get().size().width;
    const float shift = left < 0 ? -left : -std::max(beyond, 0.0f);
    layout_->setPosition(hook + Vec2{shift, 0});
    const float at = pointer - shift - (shift < 0 ? kFromCorner : 0);
    part("side_bar").setPosition(std::clamp(at, kCorner, width - kCorner), part("side_bar").position().y);
}

} // namespace ludo
