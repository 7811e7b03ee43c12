#include "app/utils/models/PartyPlayer.h"

void PartyPlayer::setReady(bool ready)
{
    isReady = ready;
    dispatchEvent(CHANGED);
}

void PartyPlayer::update(const party::PersonRow& row)
{
    playerId = row.playerId;
    aid = row.aid;
    nickname = row.nickname;
    sex = row.sex;
    if (!row.icon.empty())
        player_icon = row.icon;
}

void PartyPlayer::update(const party::SeatRow& row)
{
    update(static_cast<const party::PersonRow&>(row));
    seatId = row.seat;
    isReady = row.isReady == 1;
    cancel_ready_num = row.cancel_ready_num;
    left_game_ready = row.left_game_ready;
    cur_score = row.cur_score;
}

void PartyPlayer::resetInfo()
{
    isReady = true; // whoever stays is ready for the next game
    cancel_ready_num = left_game_ready = cur_score = 0;
}
