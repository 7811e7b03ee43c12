#include "app/product/baloot/views/popup/AuctionQuestion.h"

#include "app/utils/common/KW.h"

namespace baloot {

/// Builds the menu anew only when something has changed, since a finger may lie on it.
void AuctionQuestion::refresh()
{
    const std::pair now{room_.openCard, room_.room_state};
    if (std::exchange(shown_, now) == now)
        return;
    KW::remove(menu_);
    menu_ = showMenu();
}

} // namespace baloot
