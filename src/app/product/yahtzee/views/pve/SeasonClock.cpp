#include "app/product/yahtzee/views/pve/SeasonClock.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"

#include <algorithm>

namespace yahtzee {

void startSeasonClock(Node& box)
{
    constexpr float kWidth = 186, kClock = 0.62f;
    Node* place = box.find("icon");
    place->setVisible(false);
    Node* clock = box.add(YahtzeeAnimation::pveAlarmClockAnimation());
    clock->setPosition(place->position());
    clock->setScale(kClock);
    const auto show = [&box] { showText(box, "ttf", endsIn(Season::secondsLeft()), kWidth); };
    show();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, box, [show](const Event&) { show(); });
}

std::string endsIn(long long seconds)
{
    constexpr struct {
        long long seconds;
        const char* name;
    } kUnits[] = {{86'400, "YA_PVE_DAYS"}, {3'600, "YA_PVE_HRS"}, {60, "YA_PVE_MIN"}, {1, "YA_PVE_SECOND"}};
    const auto tip = [](const char* key) { return YahtzeeConfigHelp::getTip(key); };
    const auto part = [&](size_t unit) {
        const long long count = seconds / kUnits[unit].seconds;
        seconds %= kUnits[unit].seconds;
        return (unit > 0 && count < 10 ? "0" : "") + std::to_string(count) + tip(kUnits[unit].name);
    };
    seconds = std::max(seconds, 0LL);
    const size_t largest = seconds >= 86'400 ? 0 : seconds >= 3'600 ? 1 : 2;
    const std::string first = part(largest);
    return tip("YA_PVE_ENDS_IN") + first + part(largest + 1);
}

} // namespace yahtzee
