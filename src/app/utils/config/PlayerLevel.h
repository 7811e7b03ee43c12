#pragma once

#include "app/utils/config/ContentField.h"

struct PlayerLevel {
    int level = rowKey();
    /// Experience from this level to the next.
    int exp = field("exp");
    /// Total experience at one end of the level; see LevelTable.
    int sumExp = field("sumExp");
    int diamonds = field("diamonds");
    /// The pet that the player gets for reaching this level of the dice game, in place of diamonds; 0 for none.
    int pet = field("pet").optional().rowOf("pet/*");
};

/// Experience within a level.
struct LevelExp {
    int gained = 0;
    int span = 0; // from the beginning of the level to the next one
    /// The experience that is missing for the next level; if none is, the total experience.
    int missing = 0;
};
