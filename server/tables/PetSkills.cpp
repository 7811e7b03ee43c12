#include "server/tables/PetSkills.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

#include <algorithm>

namespace server {

using namespace yahtzee;

namespace {

enum Skill {
    MoreExp = 3001,
    CheaperEntry,
    FiveSixes,
    FiveOnes,
    TwoFivesOfAKind,
    UpperBoxes,
    RollsPaidBack,
    MoreGold,
    GoldForWinsInARow,
    BothStraights,
    HighWin,
};

int skillOf(int petId)
{
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(petId);
    return pet ? pet->skillId : 0;
}

/// In percent of the gold that has been won.
int moreGoldFor(int skill, const Referee::Player& player, const Referee::Player& opponent, int winsInARow)
{
    switch (skill) {
    case UpperBoxes: return player.sheet.getUpperSum() >= ScoreSheet::kUpperGoal ? 10 : 0;
    case MoreGold: return 10;
    case GoldForWinsInARow: return std::min(2 * winsInARow, 20);
    case HighWin: return player.sheet.total - opponent.sheet.total >= 50 ? 10 : 0;
    default: return 0;
    }
}

int diamondsFor(int skill, const Referee::Player& player, bool hasWon)
{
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
    return skillOf(petId) == CheaperEntry ? ante - ante / 20 : ante;
}

void applySkill(int petId, const Referee::Player& player, const Referee::Player& opponent, bool hasWon, int winsInARow,
                Spoils& spoils)
{
    const int skill = skillOf(petId);
    if (skill == MoreExp)
        spoils.exp += spoils.exp / 5;
    spoils.diamonds += diamondsFor(skill, player, hasWon);
    if (hasWon) {
        spoils.moreGold = moreGoldFor(skill, player, opponent, winsInARow);
        spoils.gold += spoils.gold * spoils.moreGold / 100;
    }
}

} // namespace server
