#include "app/product/guess/model/Absence.h"

#include "app/product/guess/model/GameUser.h"

#include <algorithm>

namespace guess {

namespace {

const PlayerRow* rowOf(const RoomInfo& room, long long playerId)
{
    const auto row = std::find_if(room.players.begin(), room.players.end(),
                                  [=](const PlayerRow& row) { return row.playerId == playerId; });
    return row == room.players.end() ? nullptr : &*row;
}

bool isNextGame(const RoomInfo& now, const GameUser& known)
{
    const bool drawsAgain = !known.isSameTurn(now) && known.hasDrawn(now.operatorId);
    const bool looksOn = known.getSeatedMe() && !rowOf(now, known.playerId);
    return drawsAgain || looksOn || std::any_of(now.players.begin(), now.players.end(), [&](const PlayerRow& row) {
               const PlayerInfo* player = known.getPlayerInfo(row.playerId);
               return player && row.sum_score < player->sum_score;
           });
}

/// Returns how many have guessed the picture that was being drawn when the player's connection was lost, as their
/// points show.
Guessers guessersUntil(const RoomInfo& now, const GameUser& known)
{
    int all = 0, right = 0;
    for (const PlayerRow& row : now.players) {
        const PlayerInfo* player = known.getPlayerInfo(row.playerId);
        if (!player || player == known.getDrawer())
            continue;
        const std::vector<long long>& next = now.rightPlayerList;
        const int sinceThen = std::count(next.begin(), next.end(), row.playerId) ? row.cur_score : 0;
        ++all;
        right += known.hasGuessed(row.playerId) || row.sum_score - sinceThen > player->sum_score;
    }
    return guessersOf(right, all);
}

} // namespace

Guessers guessersOf(int right, int all)
{
    return right == 0 ? Guessers::None : right == all ? Guessers::All : Guessers::Some;
}

Absence absenceUntil(const RoomInfo& now, const GameUser& known)
{
    Absence absence;
    if (!known.room_state)
        return absence;
    absence.hasGameEnded = !now.room_state || isNextGame(now, known);
    const PlayerInfo* me = known.getSeatedMe();
    const PlayerRow* told = rowOf(now, known.playerId);
    if (absence.hasGameEnded || known.isSameTurn(now) || !me || !told)
        return absence;
    const int news = told->sum_score - me->sum_score;
    if (known.getPhase() == Phase::Showing && !news)
        return absence; // the player has seen how the turn ended
    absence.points = news + (known.hasGuessed(known.playerId) ? me->cur_score : 0);
    if (known.isDrawer() && known.hasDrawn(known.playerId))
        absence.guessers = guessersUntil(now, known);
    absence.hasMissedChoice = known.isDrawer() && !absence.guessers && !known.hasWord();
    return absence;
}

} // namespace guess
