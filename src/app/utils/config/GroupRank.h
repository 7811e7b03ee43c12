#pragma once

#include "app/utils/config/ContentField.h"

/// What a group of ranks in a league wins: diamonds in the table `groupRank`, points in `groupRankPoint`.
struct GroupRank {
    /// The ranks, such as "2-5"; "" for all lower ones.
    std::string rank_num = field("rank_num");
    /// What these ranks win in each of the six leagues, in the order of the columns on screen.
    std::vector<int> rank_num_number = field("rank_num_number");
};
