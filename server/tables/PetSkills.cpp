#include "server/tables/PetSkills.h"

#include "app/product/yahtzee/model/PetSkill.h"

#include <algorithm>

namespace server {

namespace {

/// What the pet adds to the gold that has been won, in percent.
int moreGoldFor(int skill, const yahtzee::Referee::Player& player, const yahtzee::Referee::Player& opponent,
                int winsInARow)
{
    using namespace yahtzee;
    switch (skill) {
    case UpperBoxes: return player.sheet.getUpperSum() >= ScoreSheet::kUpperGoal ? 10 : 0;
    case MoreGold: return 10;
    case GoldForWinsInARow: return std::min(2 * winsInARow, 20);
    case HighWin: return player.sheet.total - opponent.sheet.total >= 50 ? 10 : 0;
    default: return 0;
    }
}

int diamondsFor(int skill, const yahtzee::Referee::Player& player, bool hasWon)
{
    using namespace yahtzee;
    const ScoreSheet& sheet = player.sheet;
    const auto hasFive = [&](int face) {
        return std::count(sheet.fivesOfAKind.begin(), sheet.fivesOfAKind.end(), face) > 0;
    };
    switch (skill) {
    case FiveSixes: return hasFive(6) ? 20 : 0;
    case FiveOnes: return hasFive(1) ? 20 : 0;
    case TwoFivesOfAKind: return sheet.fivesOfAKind.size() >= 2 ? 50 : 0;
    case RollsPaidBack: return hasWon ? player.boughtInMatch * Side::kRollPrice : 0;
    case BothStraights: return sheet.getScore(SmallStraight) > 0 && sheet.getScore(LargeStraight) > 0 ? 10 : 0;
    default: return 0;
    }
}

} // namespace

long long entryFee(int petId, long long ante)
{
    return yahtzee::skillOf(petId) == yahtzee::CheaperEntry ? ante - ante / 20 : ante;
}

void applySkill(int petId, const yahtzee::Referee::Player& player, const yahtzee::Referee::Player& opponent,
                bool hasWon, int winsInARow, Spoils& spoils)
{
    const int skill = yahtzee::skillOf(petId);
    spoils.moreExp = skill == yahtzee::MoreExp ? 20 : 0;
    spoils.exp += spoils.exp * spoils.moreExp / 100;
    spoils.diamonds += diamondsFor(skill, player, hasWon);
    if (hasWon) {
        spoils.moreGold = moreGoldFor(skill, player, opponent, winsInARow);
        spoils.gold += spoils.gold * spoils.moreGold / 100;
    }
}

std::vector<yahtzee::Award> awardsOf(const Spoils& spoils, int petId)
{
    std::vector<yahtzee::Award> awards;
    const auto add = [&](const char* item, long long amount, int more, const char* unit) {
        if (amount && more)
            awards.push_back({item, amount, petId, "+" + std::to_string(more) + unit});
        else if (amount)
            awards.push_back({item, amount});
    };
    add("gold", spoils.gold, spoils.moreGold, "%");
    add("exp", spoils.exp, spoils.moreExp, "%");
    add("diamonds", spoils.diamonds, int(spoils.diamonds), "");
    return awards;
}

} // namespace server
