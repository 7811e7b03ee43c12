#include "app/product/baloot/model/PlayerInfo.h"

#include "app/utils/event/GameEvent.h"

#include <algorithm>

namespace baloot {

void PlayerInfo::setGold(long long gold)
{
    gold_ = gold;
    GameEvent::dispatchEvent(GameEvent::BALOOT_UPDATE_PLAYER_GOLD, {{"playerId", playerId}, {"gold", gold}});
}

void PlayerInfo::update(const PlayerRow& row)
{
    playerId = row.playerId;
    aid = row.aid;
    nickname = row.nickname.empty() ? "Baloot" : row.nickname;
    sex = row.sex;
    level = row.level;
    fail_num = row.fail_num;
    win_num = row.win_num;
    seatId = row.seat;
    player_icon = row.icon;
    setGold(row.gold);
    if (!isMine())
        hand_cards.assign(size_t(std::clamp(row.card_count, 0, kFullHand)), 0);
    else if (!row.card_list.empty()) // an empty list changes nothing: the client knows which cards are left
        hand_cards = row.card_list;
}

void PlayerInfo::reset()
{
    hand_cards.clear();
    tricks = 0;
    bid = NoBid;
}

} // namespace baloot
