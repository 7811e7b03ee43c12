#include "app/product/yahtzee/model/PlayerInfo.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <algorithm>

namespace yahtzee {

void PlayerInfo::update(const PlayerRow& row)
{
    playerId = row.playerId;
    aid = row.aid.value_or(aid);
    nickname = row.nickname.value_or(nickname);
    sex = row.sex.value_or(sex);
    seatId = row.seat.value_or(seatId);
    player_icon = row.icon.value_or(player_icon);
    petId = row.petId.value_or(petId);
    if (row.skinId)
        skinId = YahtzeeConfigHelp::getDiceSkinConfig(*row.skinId) ? *row.skinId : kPlainDice;
    winsInARow = row.winsInARow.value_or(winsInARow);
    boughtInMatch = row.boughtInMatch.value_or(boughtInMatch);
    secondsLeft = std::max(row.secondsLeft, 0);

    if (row.dice)
        dice = areRolled(*row.dice) ? *row.dice : kNoDice;
    held = row.held.value_or(held);
    if (row.usedFreeRolls) { // a row that has the free rolls describes the whole turn: missing entries are 0
        usedFreeRolls = *row.usedFreeRolls;
        boughtRolls = row.boughtRolls.value_or(0);
        autoPlay = row.autoPlay.value_or(false);
        hasScored = row.hasScored.value_or(false);
    }
    for (size_t box = 0; box < row.boxes.size(); ++box) {
        if (row.boxes[box] != ScoreSheet::kOpen)
            sheet.boxes[box] = row.boxes[box];
        if (row.extras[box])
            sheet.extras[box] = row.extras[box];
    }
    sheet.total = row.total.value_or(sheet.total);
}

/// Takes in a scored turn. It may come without dice: from some servers, and for a player who was too late.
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
