#include "app/utils/views/lobby/LobbyPopup.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"

void LobbyPopup::open(const std::string& layout, const std::string& panel, const std::string& cross,
                      std::function<void()> onOpened)
{
    layout_ = add(Layout::loadPopup(layout))->find(panel);
    if (!cross.empty()) // "" would find any node without a name
        addClickEventListener(
            layout_->find(cross), [this] { onCross(); }, Game::current().sounds.close);
    GlobalPopViewAction(layout_, std::move(onOpened));
}

void LobbyPopup::say(const std::string& name, const std::string& key, float width) const
{
    showText(*layout_, name, LobbyStyle::text(key), width);
}

void LobbyPopup::click(const std::string& name, std::function<void()> onClick) const
{
    addClickEventListener(layout_->find(name), std::move(onClick));
}
