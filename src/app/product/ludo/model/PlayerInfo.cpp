#include "app/product/ludo/model/PlayerInfo.h"

#include <algorithm>

namespace ludo {

void PlayerInfo::update(const PlayerRow& row)
{
    playerId = row.playerId;
    nickname = row.nickname;
    seatId = row.seat;
    inPlay = row.state == 1;
    isOffLine = isOffLine && !inPlay; // he has come back
    player_icon = row.icon;
    hand_cards = row.hand;
    hand_cards.insert(hand_cards.end(), row.moreHand.begin(), row.moreHand.end());
    std::copy_n(row.diceData.begin(), std::min(row.diceData.size(), diceData.size()), diceData.begin());
    overlapDices.clear();
    for (const Pieces& pair : row.overlapDices)
        addToOverlapDices(pair);
    refresh_count = std::max(row.refresh_count, 0);
    isCanRefresh = row.isCanRefresh == 1;
    kill_num = row.kill_num;
    isFinish = row.isFinish.value_or(isFinish);
    aid = row.aid;
    progress_time = row.progress_time.value_or(0);
    isCanRollCards = row.isCanRollCards.value_or(isCanRollCards);
}

} // namespace ludo
