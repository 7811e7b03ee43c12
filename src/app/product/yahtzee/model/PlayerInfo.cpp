#include "app/product/yahtzee/model/PlayerInfo.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <algorithm>

namespace yahtzee {

void PlayerInfo::update(const PlayerRow& row)
{
    playerId = row.playerId;
    aid = row.aid;
    nickname = row.nickname;
    sex = row.sex;
    seatId = row.seat;
    player_icon = row.icon;
    petId = row.petId;
    skinId = YahtzeeConfigHelp::getDiceSkinConfig(row.skinId) ? row.skinId : kPlainDice;
    winsInARow = row.winsInARow;
    boughtInMatch = row.boughtInMatch;
    autoPlay = row.autoPlay;
    secondsLeft = std::max(row.secondsLeft, 0);

    dice = row.dice;
    held = row.held;
    freeRolls = row.freeRolls;
    boughtRolls = row.boughtRolls;
    hasScored = row.hasScored;
    for (size_t box = 0; box < row.boxes.size(); ++box)
        if (row.boxes[box] != ScoreSheet::kOpen)
            sheet.boxes[box] = row.boxes[box];
    sheet.extras = row.extras;
    sheet.total = row.total;
}

/// Some servers have put the dice away by then, and who was too late has none.
void PlayerInfo::takeScore(const ScoredTurn& turn)
{
    if (!isCategory(turn.category))
        return;
    const size_t box = size_t(turn.category - 1);
    if (areRolled(turn.dice))
        dice = turn.dice;
    if (!sheet.fill(turn.category, dice) && sheet.isOpen(turn.category))
        sheet.boxes[box] = std::max(turn.score, 0);
    sheet.extras[box] = turn.extra;
    sheet.total = turn.total;
    sheet.bonus = turn.bonus;
    hasScored = true;
}

} // namespace yahtzee
