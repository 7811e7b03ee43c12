#include "app/utils/models/PartyMessages.h"

namespace party {

Begin Begin::read(const json& data)
{
    if (!data.is_array())
        return {int(toInteger(data)), {}};
    Begin begin{int(toInteger(data, 0)), {}};
    if (data.size() > 1)
        begin.seconds = int(toInteger(data, 1));
    return begin;
}

JudgeLine JudgeLine::read(const json& data)
{
    JudgeLine line{int(toInteger(data, 0)), toList(data)};
    if (!line.values.empty())
        line.values.erase(line.values.begin());
    if (!line.values.empty() && line.values[0].is_array())
        line.values = toList(json(line.values[0]));
    return line;
}

} // namespace party
