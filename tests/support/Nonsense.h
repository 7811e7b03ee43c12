#pragma once

#include "engine/io/Json.h"

#include <climits>
#include <cstdint>
#include <functional>

/// Changes a value somewhere in a message, at random. `below(n)` returns a random number from 0 to n - 1.
inline void talkNonsense(json& value, const std::function<size_t(size_t)>& below)
{
    if (value.is_structured() && !value.empty() && below(4)) {
        auto it = value.begin();
        std::advance(it, long(below(value.size())));
        return talkNonsense(*it, below);
    }
    if (value.is_number_integer() && below(2)) {
        value = value.get<long long>() + (below(2) ? 1 : -1);
        return;
    }
    const json others[] = {nullptr, true, -1, INT_MIN,       200000000,      1e300,        UINT64_MAX, "",
                           "x",     "[1", 7,  json::array(), json::object(), {1, "a", {}}, {-1, 5},    {{"a", 1}}};
    value = others[below(std::size(others))];
}
