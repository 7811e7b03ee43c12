#include "app/product/ludo/model/PlayerInfo.h"

#include <algorithm>

namespace ludo {

void PlayerInfo::update(const PlayerRow& row)
{
    playerId = row.playerId;
    nickname = row.nickname;
    seatId = row.seat;
    inPlay = row.state == 1;
    isOffLine = isOffLine && !inPlay; // a player who has come back no longer counts as having left
    player_icon = row.icon;
    hand = row.hand;
    hand.insert(hand.end(), row.moreHand.begin(), row.moreHand.end());
    std::copy_n(row.pieceSteps.begin(), std::min(row.pieceSteps.size(), pieceSteps.size()), pieceSteps.begin());
    pairs.clear();
    for (const Pieces& pair : row.pairs)
        addPair(pair);
    undos = std::max(row.undos, 0);
    wantsUndo = row.wantsUndo == 1;
    captures = row.captures;
    isFinish = row.isFinish.value_or(isFinish);
    aid = row.aid;
    progress_time = row.progress_time.value_or(0);
}

} // namespace ludo
