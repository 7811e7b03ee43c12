#include "server/lobby/Account.h"

#include "app/GameIds.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <algorithm>

namespace server {

namespace {

const std::vector<PlayerLevel>& levelsOf(int gameId)
{
    switch (gameId) {
    case GAME_YAHTZEE_ID: return YahtzeeConfigHelp::getLevelConfig();
    case GAME_BALOOT_ID: return BalootConfigHelp::getLevelConfig();
    default: return LudoConfigHelp::getLevelConfig();
    }
}

} // namespace

int Account::level(int gameId) const
{
    auto own = exp.find(gameId);
    int left = own == exp.end() ? 0 : own->second;
    const std::vector<PlayerLevel>& levels = levelsOf(gameId);
    for (const PlayerLevel& row : levels)
        if ((left -= row.exp) < 0)
            return row.level;
    return levels.empty() ? 1 : levels.back().level;
}

void Account::setLevel(int gameId, int level)
{
    exp[gameId] = 0;
    for (const PlayerLevel& row : levelsOf(gameId))
        if (row.level < level)
            exp[gameId] += row.exp;
}

bool Account::pay(long long goldPrice, long long diamondPrice)
{
    if (gold < goldPrice || diamonds < diamondPrice)
        return false;
    gold -= goldPrice;
    diamonds -= diamondPrice;
    return true;
}

bool Account::sendGift(Account& receiver, const GiftItem& gift, long long count)
{
    if (count < 1 || !pay(gift.gold * count, gift.price * count))
        return false;
    receiver.counts["flower_num"] += gift.value * count;
    return true;
}

long long Account::stake(long long wanted)
{
    const long long taken = std::min(gold, wanted);
    gold -= taken;
    return taken;
}

void Account::win(int gameId, long long won, bool amongFriends)
{
    constexpr int kPoints = 5;
    gold += won;
    counts["total_earning"] += won;
    if (won <= 0 || amongFriends)
        return;
    weekGold += won;
    weekPoints += kPoints;
    leagueGames.insert(gameId);
}

Account::LevelAward Account::give(const RowId& what, int count)
{
    if (what.text() == "exp")
        return addExp(GAME_YAHTZEE_ID, count);
    if (what.text() == "gold") {
        gold += count;
    } else if (what.text() == "diamonds") {
        diamonds += count;
    } else {
        items[what.number()] += count;
        newItem = true;
    }
    return {};
}

Account::LevelAward Account::addExp(int gameId, int more)
{
    const int before = level(gameId);
    exp[gameId] += more;
    const int now = level(gameId);
    LevelAward last;
    for (const PlayerLevel& row : levelsOf(gameId)) {
        if (row.level <= before || row.level > now)
            continue;
        last = {row.diamonds, row.pet};
        diamonds += row.diamonds;
        if (row.pet)
            give(row.pet, 1);
    }
    return last;
}

} // namespace server
