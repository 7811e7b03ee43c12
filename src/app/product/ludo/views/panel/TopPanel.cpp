#include "app/product/ludo/views/panel/TopPanel.h"

#include "app/Globals.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/scene/Stage.h"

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
    Node* panel = add(Layout::loadNode(layout));
    panel->setPosition(hook_);
    node_bg = panel->find(area);
    if (LANGUAGE == "ar")
        for (Node* row : node_bg->children())
            GlobalViewFlipping(row);
    const float beyond = node_bg->toScreen({node_bg->size().width, 0}).x - Stage::get().size().width;
    if (beyond > 0) {
        panel->setPosition(hook_ - Vec2{beyond, 0});
        pointAt(beyond - kFromCorner);
    }
    Function_FadeOutIn(panel, 0.2f, std::move(onOpened));
    delayCallBack(this, kLife, [this] { remove(); });
}

void TopPanel::show(const std::string& name, const std::string& key, float width) const
{
    showText(*this, name, LudoConfigHelp::getTip(key), width);
}

void TopPanel::pointAt(float x)
{
    Node& pointer = part("side_bar");
    pointer.setPosition(node_bg->size().width / 2 + x, pointer.position().y);
}

} // namespace ludo
