#include "app/product/yahtzee/views/pve/SeasonClock.h"

#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"

namespace yahtzee {

void startSeasonClock(Node& box)
{
    constexpr float kWidth = 186, kClock = 0.62f;
    Node* place = box.find("icon");
    place->setVisible(false);
    Node* clock = box.add(YahtzeeAnimation::pveAlarmClockAnimation());
    clock->setPosition(place->position());
    clock->setScale(kClock);
    const auto show = [&box] { showText(box, "ttf", serverFormatTime(Season::secondsLeft()), kWidth); };
    show();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, box, [show](const Event&) { show(); });
}

} // namespace yahtzee
