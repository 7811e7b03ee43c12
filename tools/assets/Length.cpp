/*
 * Adds up signed terms from left to right: with a whole of 200, "100% - 14px" gives 200 - 14 =
 * 186.
 */
#include "Length.h"

#include <cstdlib>

std::optional<double> lengthOf(const std::string& text, double whole)
{
    double sum = 0, sign = 1;
    const char* rest = text.c_str();
    while (true) {
        char* end = nullptr;
        double value = std::strtod(rest, &end);
        // No number was found, as in an empty text or after a trailing sign.
        if (end == rest)
            return std::nullopt;
        if (*end == '%') {
            value *= whole / 100;
            ++end;
        } else if (end[0] == 'p' && end[1] == 'x') {
            end += 2;
        }
        sum += sign * value;
        while (*end == ' ')
            ++end;
        if (*end == 0)
            return sum;
        if (*end != '+' && *end != '-')
            return std::nullopt;
        sign = *end == '-' ? -1 : 1;
        rest = end + 1;
    }
}
