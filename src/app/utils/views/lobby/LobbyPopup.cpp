#include "app/utils/views/lobby/LobbyPopup.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/Dusk.h"

#include <stdexcept>

void LobbyPopup::open(const std::string& layout, const std::string& panel, const std::string& cross,
                      std::function<void()> onOpened)
{
    Node* view = add(Layout::loadPopup(layout));
    layout_ = view->find(panel);
    if (!layout_) {
        remove(); // an empty popup would keep all touches from the lobby
        throw std::runtime_error("there is no " + panel + " in " + layout);
    }
    if (!cross.empty()) // "" would find any node without a name
        addClickEventListener(
            layout_->find(cross), [this] { onCross(); }, Game::current().sounds.close);
    if (Node* night = view->find("night")) { // hides the lobby, but only once the panel has grown
        constexpr float kGrowing = 0.2f;
        fadeDusk(*this, night->color(), 1, kGrowing);
        night->remove();
    }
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
