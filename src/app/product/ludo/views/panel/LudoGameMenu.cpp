#include "app/product/ludo/views/panel/LudoGameMenu.h"

#include "app/utils/common/Clicks.h"

namespace ludo {

LudoGameMenu::LudoGameMenu(const Node& button, std::function<void(const std::string&)> onItem)
    : TopPanel(button), onItem_(std::move(onItem))
{
}

void LudoGameMenu::onEnter()
{
    open("layout/ludo/Node_Ludo_Game_Menu.csb", "bg");
    changeLanguage();
    addClickEventListener(&part("bg_alpha_1"), [this] { onItem_("setting"); });
    addClickEventListener(&part("bg_alpha_2"), [this] {
        onItem_("exit");
        remove();
    });
}

void LudoGameMenu::changeLanguage()
{
    constexpr float kWidth = 190;
    show("ttf_value_1", "SETTINGS_SMALL", kWidth);
    show("ttf_value_2", "LEAVE_GAME", kWidth);
}

} // namespace ludo
