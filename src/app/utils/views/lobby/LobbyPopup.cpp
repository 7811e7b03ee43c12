#include "app/utils/views/lobby/LobbyPopup.h"

#include "app/Game.h"
#include "app/GlobalFun.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/ScrollView.h"

namespace {

/// Lists see to their own order, and the cross keeps its corner.
void mirror(Node& panel, const std::string& cross)
{
    std::vector<std::string> kept{cross};
    for (const Node* child : panel.children())
        if (dynamic_cast<const ScrollView*>(child))
            kept.push_back(child->name());
    GlobalViewFlipping(&panel, {}, kept);
}

} // namespace

void LobbyPopup::open(const std::string& layout, const std::string& panel, const std::string& cross,
                      const std::vector<std::string>& mirrored, std::function<void()> onOpened)
{
    for (const char* sheet : {"lobby", "lobby_heroes"})
        GlobalFun::load(sheet, GlobalFun::PATH_COMMON);
    panel_ = add(Layout::loadPopup(layout))->find(panel);
    if (UserData::isArLanguage()) {
        mirror(*panel_, cross);
        for (const std::string& name : mirrored)
            mirror(*panel_->find(name), cross);
    }
    click(cross, [this] { onCross(); });
    GlobalPopViewAction(panel_, std::move(onOpened));
}

void LobbyPopup::say(const std::string& name, const std::string& key, float width) const
{
    showText(*panel_, name, LobbyStyle::text(key), width);
}

void LobbyPopup::click(const std::string& name, std::function<void()> onClick) const
{
    addGameClick(panel_->find(name), std::move(onClick));
}

void LobbyPopup::turnArrows(const std::vector<std::string>& buttons) const
{
    if (!UserData::isArLanguage())
        return;
    for (const std::string& button : buttons)
        if (Sprite* arrow = panel_->find(button)->find<Sprite>("arrow"))
            arrow->setRotation(arrow->rotation() + 180);
}
