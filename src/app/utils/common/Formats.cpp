#include "app/utils/common/Formats.h"

#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/config/ClientTexts.h"
#include "engine/base/Clock.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

template <class... Args> std::string format(const char* pattern, Args... args)
{
    std::string text(size_t(std::snprintf(nullptr, 0, pattern, args...)), '\0');
    std::snprintf(text.data(), text.size() + 1, pattern, args...);
    return text;
}

std::string cutAfterOneDecimal(double number)
{
    std::string text = format("%.14g", number);
    size_t point = text.find('.');
    return point == std::string::npos ? text : text.substr(0, point + 2);
}

int hexDigit(char c)
{
    if (c >= '0' && c <= '9')
        return c - '0';
    c |= 0x20; // turns a capital letter into a small one
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : 0;
}

} // namespace

std::string NumberFormatInternational(double amount)
{
    const double size = std::fabs(amount);
    if (size < 10'000)
        return format("%.14g", amount);
    const std::string text =
        size < 1'000'000 ? cutAfterOneDecimal(size / 1'000) + " K" : cutAfterOneDecimal(size / 1'000'000) + " M";
    return amount < 0 ? "-" + text : text;
}

std::string NumberFormatRounding(double number, int digits)
{
    const double unit = std::pow(10.0, digits);
    const double rounded = std::floor(std::fabs(number) * unit + 0.5) / unit;
    const std::string text = format("%.*f", rounded == std::floor(rounded) ? 0 : digits, rounded);
    return number < 0 ? "-" + text : text;
}

std::string entryFee(long long ante)
{
    constexpr const char* kFromLeft = "\u200e"; // else "50 K" would read "K 50" in an Arabic sentence
    return fillMarkers(clientTexts.get("ENTRY_FEE"), {{"value", kFromLeft + NumberFormatInternational(double(ante))}});
}

std::string timesText(long long count, const std::string& gap)
{
    const std::string number = std::to_string(count);
    return LANGUAGE == "ar" ? number + " x" : "x" + gap + number;
}

std::string serverFormatNumber(long long seconds)
{
    seconds = std::max(seconds, 0LL);
    return format("%02lld:%02lld", seconds / 60, seconds % 60);
}

std::string serverFormatNumber1(long long seconds)
{
    seconds = std::max(seconds, 0LL);
    return format("%02lld:", seconds / 3600) + serverFormatNumber(seconds % 3600);
}

std::string secondsLeft(int seconds)
{
    return fillMarkers(clientTexts.get("SECONDS_LEFT"), {{"value", std::to_string(seconds)}});
}

std::string timeFormat(std::time_t stamp, int mode)
{
    const std::tm t = Clock::local(double(stamp));
    const int year = t.tm_year + 1900, month = t.tm_mon + 1;
    switch (mode) {
    case 1: return format("%d-%d-%d %d:%02d:%02d", year, month, t.tm_mday, t.tm_hour, t.tm_min, t.tm_sec);
    case 2: return format("%d月%d日 %d:%02d", month, t.tm_mday, t.tm_hour, t.tm_min);
    case 3: return format("%d:%02d:%02d", t.tm_hour, t.tm_min, t.tm_sec);
    case 10: return format("%d年%d月%d日", year, month, t.tm_mday);
    default: return format("%d-%d-%d %d:%02d", year, month, t.tm_mday, t.tm_hour, t.tm_min);
    }
}

long long table::min(const nlohmann::json& list)
{
    if (!list.is_array() || list.empty())
        return 0;
    long long smallest = toInteger(list.front());
    for (const auto& element : list)
        smallest = std::min(smallest, toInteger(element));
    return smallest;
}

Color Color16ToC4b(const std::string& text)
{
    int channels[3] = {0, 0, 0};
    const std::vector<std::string> parts = strSplit(text, ",");
    for (size_t i = 0; i < 3; ++i)
        if (text.size() == 6)
            channels[i] = hexDigit(text[i * 2]) * 16 + hexDigit(text[i * 2 + 1]);
        else if (i < parts.size())
            channels[i] = int(std::clamp(toInteger(parts[i]), 0LL, 255LL));
    return {channels[0], channels[1], channels[2]};
}
