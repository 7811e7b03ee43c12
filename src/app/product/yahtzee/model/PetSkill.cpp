#include "app/product/yahtzee/model/PetSkill.h"

#include "app/product/yahtzee/model/PlayerInfo.h"

#include <algorithm>

namespace yahtzee {

int skillOf(const ItemId& petId)
{
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(petId);
    return pet ? pet->skillId : 0;
}

SkillAim getAim(int skill, const PlayerInfo& player)
{
    const std::vector<int>& fives = player.sheet.fivesOfAKind;
    const auto countFives = [&](int face) {
        const auto count = std::count(fives.begin(), fives.end(), face);
        return SkillAim{std::to_string(count), count > 0};
    };
    const auto outOf = [](int count, int aim) {
        return SkillAim{std::to_string(count) + "/" + std::to_string(aim), count >= aim};
    };
    switch (skill) {
    case FiveSixes: return countFives(6);
    case FiveOnes: return countFives(1);
    case TwoFivesOfAKind: return outOf(int(fives.size()), 2);
    case UpperBoxes: return outOf(player.sheet.getUpperSum(), ScoreSheet::kUpperGoal);
    case RollsPaidBack: return {std::to_string(player.boughtInMatch)};
    case GoldForWinsInARow: return {std::to_string(player.winsInARow)};
    default: return {};
    }
}

} // namespace yahtzee
