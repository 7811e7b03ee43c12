#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

struct Spoils {
    long long gold = 0;
    long long diamonds = 0; // all from the player's pet
    int exp = 0;
    /// What the pet has added to gold and experience, in percent.
    int moreGold = 0;
    int moreExp = 0;
};

long long entryFee(int petId, long long ante);

void applySkill(int petId, const yahtzee::Referee::Player& player, const yahtzee::Referee::Player& opponent,
                bool hasWon, int winsInARow, Spoils& spoils);

/// Makes the rows of the result, which name the pet beside what it has added.
std::vector<yahtzee::Award> awardsOf(const Spoils& spoils, int petId);

} // namespace server
