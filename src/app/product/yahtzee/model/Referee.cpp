#include "app/product/yahtzee/model/Referee.h"

#include <algorithm>

namespace yahtzee {

void Referee::addPlayer(long long playerId)
{
    players_.emplace_back().playerId = playerId;
}

const Referee::Player* Referee::find(long long playerId) const
{
    const auto found = std::find_if(players_.begin(), players_.end(),
                                    [=](const Player& player) { return player.playerId == playerId; });
    return found == players_.end() ? nullptr : &*found;
}

Roll Referee::roll(const Dice& faces)
{
    Player& player = holder();
    for (int die = 0; die < kDice; ++die)
        if (!player.isHeld(die))
            player.dice[size_t(die)] = faces[size_t(die)];
    if (player.mustBuy()) {
        ++player.boughtRolls;
        ++player.boughtInMatch;
    } else {
        ++player.usedFreeRolls;
    }
    Roll roll;
    roll.dice = player.dice;
    roll.usedFreeRolls = player.usedFreeRolls;
    roll.boughtRolls = player.boughtRolls;
    roll.boughtInMatch = player.boughtInMatch;
    roll.isLast = !player.hasRolls();
    return roll;
}

Holds Referee::toggle(int die)
{
    holder().toggle(die);
    Holds holds;
    holds.held = holder().held;
    return holds;
}

ScoredTurn Referee::score(int category)
{
    Player& player = holder();
    player.sheet.fill(category, player.dice);
    player.sheet.addUp();
    player.hasScored = true;
    const int extra = player.sheet.getExtra(category);
    player.log.push_back({category, player.sheet.getScore(category) - extra, player.sheet.total, player.sheet.bonus,
                          extra, player.dice});
    goOn();
    return player.log.back();
}

void Referee::goOn()
{
    auto isDone = [](const Player& player) { return player.hasLeft || player.sheet.isFull(); };
    if (std::all_of(players_.begin(), players_.end(), isDone)) {
        over_ = true;
        return;
    }
    if (!isChallenge_ || isDone(holder()))
        do
            turn_ = (turn_ + 1) % players_.size();
        while (isDone(holder()));
    holder().startTurn();
}

void Referee::leave(long long playerId)
{
    for (Player& player : players_)
        if (player.playerId == playerId)
            player.hasLeft = true;
    over_ = true;
}

long long Referee::getWinner() const
{
    auto rank = [](const Player& player) { return player.hasLeft ? -1 : player.sheet.total; };
    const Player &one = players_.front(), &other = players_.back();
    if (rank(one) == rank(other))
        return Result::kDraw;
    return (rank(one) > rank(other) ? one : other).playerId;
}

} // namespace yahtzee
