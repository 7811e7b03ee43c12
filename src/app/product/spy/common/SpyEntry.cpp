#include "app/product/spy/common/SpyEntry.h"

#include "app/utils/views/match/RoomEntry.h"

namespace spy {

void enterRoom(const GameEntryArgs& args)
{
    RoomEntry entry{"spy/views/SpyGameScene"};
    entry.refusal.texts = {
        {1, "LOGIN_FAULT_NOT_ROOM"}, {2, "NOT_ENOUGH_COINS"},  {3, "LOGIN_HAD_PLAY"},  {4, "COMMON_NOT_DIAMONDS"},
        {5, "LOGIN_IN_ROOM"},        {6, "LOGIN_FULL_PLAYER"}, {9, "LOGIN_FREE_ROOM"},
    };
    entry.refusalBack.title = "SPY_ALERT_LOGINFAILURE";
    for (const int ended : {1, 2, 3, 6, 9})
        entry.refusalBack.texts[ended] = "SPY_TIP_WORD";
    entry.enter(args);
}

} // namespace spy
