#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"

namespace yahtzee {

class PlayerInfo;

/// What a pet does for its player in ranked matches, as the table petSkill numbers it. The server sees to it.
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

/// 0 for none.
int skillOf(const ItemId& petId);

/// How far a player has come with what the skill asks of him.
struct SkillAim {
    std::string count;
    bool isReached = false;
};
SkillAim getAim(int skill, const PlayerInfo& player);

} // namespace yahtzee
