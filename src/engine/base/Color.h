#pragma once

#include <cstdint>

struct Color {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Color() = default;
    constexpr Color(int red, int green, int blue, int alpha = 255)
        : r(uint8_t(red)), g(uint8_t(green)), b(uint8_t(blue)), a(uint8_t(alpha))
    {
    }

    constexpr bool operator==(Color o) const { return r == o.r && g == o.g && b == o.b && a == o.a; }
    constexpr bool operator!=(Color o) const { return !(*this == o); }

    static constexpr Color white() { return {255, 255, 255}; }
    static constexpr Color black() { return {0, 0, 0}; }
};
