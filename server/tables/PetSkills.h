#pragma once

#include "app/product/yahtzee/model/Referee.h"

namespace server {

/// What a battle has brought a player.
struct Spoils {
    long long gold = 0;
    long long diamonds = 0;
    int exp = 0;
    /// What his pet has added, in percent. All diamonds are from it.
    int moreGold = 0;
    int moreExp = 0;
};

/// What he pays to take part.
long long entryFee(int petId, long long ante);

/// Does for him what the texts promise of his pet.
void applySkill(int petId, const yahtzee::Referee::Player& player, const yahtzee::Referee::Player& opponent,
                bool hasWon, int winsInARow, Spoils& spoils);

/// As the result tells it: the pet stands beside what it has added.
std::vector<yahtzee::Award> awardsOf(const Spoils& spoils, int petId);

} // namespace server
