#include "app/product/spy/views/popup/SpyTipView.h"

#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"

namespace spy {

void SpyTipView::onEnter()
{
    constexpr float kButtonWidth = 220;
    add(Layout::loadPopup("layout/spy/Layer_Spy_Tip.csb"));
    showText(*this, "ttf_content", SpyConfigHelp::getTip("SPY_ROOM_GOLD_NOT_ENOUGH"));
    showText(*this, "btn_sure", SpyConfigHelp::getTip("YES"), kButtonWidth);
    addClickEventListener(find("btn_sure"), [this] { remove(); });
}

} // namespace spy
