#pragma once

#include "app/utils/config/ContentTable.h"
#include "app/utils/config/PlayerLevel.h"

/// The levels of a game, and the level that a total experience has reached.
class LevelTable {
public:
    /// Whether `sumExp` is the total experience with which a level begins (Ludo) or ends (the other games).
    enum class SumExp { Begins, Ends };

    LevelTable(const char* game, SumExp meaning) : levels_(game, "playerLevel", &PlayerLevel::level), meaning_(meaning)
    {
    }

    const std::vector<PlayerLevel>& rows() const { return levels_.rows(); }
    const PlayerLevel* find(int level) const { return levels_.find(level); }

    /// The first level whose `sumExp` is larger than `experience`, or else the last level. With SumExp::Ends this is
    /// the level that `experience` has reached, with SumExp::Begins the next one.
    const PlayerLevel& above(int experience) const;
    int level(int experience) const;
    LevelExp progress(int experience) const;

private:
    ContentTable<PlayerLevel> levels_;
    SumExp meaning_;
};
