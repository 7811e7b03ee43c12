#include "app/utils/config/LevelTable.h"

namespace {

const PlayerLevel noLevel;

} // namespace

const PlayerLevel& LevelTable::above(int experience) const
{
    for (const PlayerLevel& row : rows())
        if (row.sumExp > experience)
            return row;
    return rows().empty() ? noLevel : rows().back();
}

int LevelTable::level(int experience) const
{
    return above(experience).level - (meaning_ == SumExp::Begins ? 1 : 0);
}

LevelExp LevelTable::progress(int experience) const
{
    const PlayerLevel* current = find(level(experience));
    const PlayerLevel* before = find(above(experience).level - 1);
    const int begin = before ? before->sumExp : 0;
    const int span = current ? current->exp : 0;
    const int missing = begin + span - experience;
    return {experience - begin, span, missing > 0 ? missing : experience};
}
