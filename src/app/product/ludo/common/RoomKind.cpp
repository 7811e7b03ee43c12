#include "app/product/ludo/common/RoomKind.h"

namespace ludo {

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
