#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "engine/base/Color.h"

namespace baloot {

class ScorePanel {
public:
    explicit ScorePanel(const Node& layout);

    void showContract(const GameUser& room);
    void showScores(const Scores& scores);
    /// Shows the round of a tournament; 0 shows none.
    void showRound(int round);

private:
    void showNumber(const char* name, int number, Color colour);

    const Node& panel_;
};

} // namespace baloot
