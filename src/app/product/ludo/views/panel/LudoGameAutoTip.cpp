#include "app/product/ludo/views/panel/LudoGameAutoTip.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kDesignWidth = 720;

} // namespace

void LudoGameAutoTip::onEnter()
{
    Node* panel = add(Layout::loadNode("layout/ludo/Node_Ludo_Auto_Tip.csb"));
    GlobalLoadLanguageHandle(panel->find("ttf"), "PLAYER_TO_BOT_MSG", false, true);
    addClickEventListenerLudo(panel->find("btn_back"), [this] { remove(); });
    Function_FadeOutIn(this, 0.2f, nullptr, std::min(Stage::get().size().width / kDesignWidth, 1.0f));
    delayCallBack(this, 10, [this] { remove(); });
}

} // namespace ludo
