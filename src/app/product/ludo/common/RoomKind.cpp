#include "app/product/ludo/common/RoomKind.h"

#include <algorithm>
#include <iterator>

namespace ludo {

const RoomCard* findRoomCard(int kind)
{
    const RoomCard* found = std::find_if(std::begin(kRoomCards), std::end(kRoomCards),
                                         [kind](const RoomCard& card) { return card.kind == kind; });
    return found == std::end(kRoomCards) ? nullptr : found;
}

std::vector<long long> getPrizes(RoomKind type, bool team, int players, long long ante)
{
    if (team || players == 2)
        return {2 * ante};
    if (type == PrivateRoom && players == 3)
        return {2 * ante, ante};
    if (type == PrivateRoom && players != 4)
        return {};
    return {3 * ante, ante};
}

} // namespace ludo
