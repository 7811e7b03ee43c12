#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "engine/base/Color.h"

namespace baloot {

/// The score of both teams, and between them the trump, or the word for the contract, with who plays it.
class ScorePanel {
public:
    explicit ScorePanel(const Node& layout);

    void showContract(const GameUser& room);
    /// What has changed flashes.
    void showScores(const Scores& scores);
    /// In a tournament.
    void showRound(int round);

private:
    void showNumber(const char* name, int number, Color colour);

    const Node& panel_;
};

} // namespace baloot
