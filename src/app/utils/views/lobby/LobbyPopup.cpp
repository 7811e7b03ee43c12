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

void LobbyPopup::open(const std::string& layout, const std::string& panel, const std::string& cross,
                      const std::vector<std::string>& mirrored, std::function<void()> onOpened)
{
    for (const char* sheet : {"lobby", "lobby_heroes"})
        GlobalFun::load(sheet, GlobalFun::PATH_COMMON);
    panel_ = add(Layout::loadPopup(layout))->find(panel);
    if (UserData::isArLanguage()) {
        GlobalViewFlipping(panel_, {}, {cross, "list"});
        for (const std::string& name : mirrored)
            GlobalViewFlipping(panel_->find(name), {}, {cross, "list"});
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
