#include "app/product/baloot/views/popup/AwayNotice.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"

namespace baloot {

void AwayNotice::onEnter()
{
    Node* layout = add(Layout::loadLayer("layout/baloot/Layer_Baloot_Offline.csb"));
    showText(*layout->find("sign"), "ttf", BalootConfigHelp::getTip("BALOOT_IN_AUTO_PLAY"), 400);
    showText(*layout->find("btn"), "ttf", BalootConfigHelp::getTip("BALOOT_CANCEL_AUTO_PLAY"), 270);
    addClickEventListener(layout->find("btn"), onBack_);
}

} // namespace baloot
