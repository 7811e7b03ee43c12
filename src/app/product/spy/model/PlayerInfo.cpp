#include "app/product/spy/model/PlayerInfo.h"

namespace spy {

void PlayerInfo::update(const SeatRow& row)
{
    PartyPlayer::update(row);
    isOut = row.isOut == true;
    role = row.role;
    hasDescribed = row.hasDescribed;
}

void PlayerInfo::resetInfo()
{
    PartyPlayer::resetInfo();
    isOut = isTied = hasDescribed = false;
    role = Unknown;
    description.clear();
}

} // namespace spy
