#pragma once

#include "engine/base/Color.h"

#include <ctime>
#include <nlohmann/json_fwd.hpp>
#include <string>

/// Writes an amount as 9999, "12.3 K" or "1.2 M": cut after the first decimal, never rounded up.
std::string NumberFormatInternational(double amount);
/// Writes a number rounded to `digits` decimals, or without decimals if the rounded number is whole.
std::string NumberFormatRounding(double number, int digits = 2);

/// "Entry fee: 12.3 K gold", as the player's language writes it.
std::string entryFee(long long ante);

/// Writes a count beside the picture of what is counted: "x5", or in Arabic "5 x", since the picture is on the right
/// there. `gap` follows the x, but not in Arabic.
std::string timesText(long long count, const std::string& gap = "");

/// "02:05": minutes and seconds.
std::string serverFormatNumber(long long seconds);
/// "01:02:05": hours, minutes and seconds.
std::string serverFormatNumber1(long long seconds);
/// "16s", as the player's language writes it.
std::string secondsLeft(int seconds);

/// Writes a local time. By `mode`: 1 "2024-4-3 9:05:07", 2 "4月3日 9:05", 3 "9:05:07", 10 "2024年4月3日", any other
/// "2024-4-3 9:05".
std::string timeFormat(std::time_t stamp, int mode = 1);

namespace table {
/// The smallest element of a list, as a whole number; 0 when there is none.
long long min(const nlohmann::json& list);
} // namespace table

/// Reads a colour such as "FF8000" or "255,128,0".
Color Color16ToC4b(const std::string& text);
