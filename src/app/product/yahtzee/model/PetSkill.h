#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

namespace yahtzee {

class PlayerInfo;

/// What pets do for their players in ranked matches. The values are the ids of the table petSkill. The server applies
/// the skills.
enum PetSkill {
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

int skillOf(const ItemId& petId);

struct SkillAim {
    std::string count;
    bool isReached = false;
};
SkillAim getAim(int skill, const PlayerInfo& player);

} // namespace yahtzee
