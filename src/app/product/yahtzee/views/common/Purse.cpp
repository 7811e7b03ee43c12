#include "app/product/yahtzee/views/common/Purse.h"

#include "app/MyApp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/Store.h"

namespace yahtzee {

void fillPurse(Node& view)
{
    constexpr float kGoldWidth = 96, kDiamondsWidth = 84;
    const auto show = [&view] {
        showText(view, "top_gold_goldText", NumberFormatInternational(double(app->userData->getGold())), kGoldWidth);
        showText(view, "top_diamond_diamondText", NumberFormatInternational(double(app->userData->getDiamonds())),
                 kDiamondsWidth);
    };
    show();
    for (const char* event : {GameEvent::EVENT_UPDATE_GOLD, GameEvent::EVENT_UPDATE_DIAMONDS})
        GameEvent::addEventListener(event, view, [show](const Event&) { show(); });
    addClickEventListener(view.find("btn_add"), [] { Store::open(*AppBase::getRunningScene()); });
}

} // namespace yahtzee
