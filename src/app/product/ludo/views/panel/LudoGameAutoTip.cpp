#include "app/product/ludo/views/panel/LudoGameAutoTip.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"

namespace ludo {

namespace {

constexpr int kReads = 10; // seconds to read the tip

} // namespace

void LudoGameAutoTip::onEnter()
{
    Node* panel = add(Layout::loadNode("layout/ludo/Node_Ludo_Auto_Tip.csb"));
    const auto explain = [panel] { showText(*panel, "ttf", LudoConfigHelp::getTip("PLAYER_TO_BOT_MSG")); };
    explain();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [=](const Event&) { explain(); });
    addClickEventListener(panel->find("btn_back"), [this] { remove(); });
    Function_FadeOutIn(this);
    every(1, [this, seconds = 0]() mutable {
        seconds = Cover::over(*this) ? 0 : seconds + 1;
        if (seconds == kReads)
            remove();
    });
}

} // namespace ludo
