#include "app/utils/common/Numbers.h"

#include <cmath>
#include <cstdlib>
#include <string>

namespace {

long long rounded(double value)
{
    constexpr double kLargest = 9e18;
    return std::isfinite(value) && std::fabs(value) < kLargest ? (long long)(std::floor(value + 0.5)) : 0;
}

} // namespace

long long toInteger(const nlohmann::json& value)
{
    if (value.is_number_integer())
        return value.get<long long>();
    if (value.is_number())
        return rounded(value.get<double>());
    if (!value.is_string())
        return 0;
    const std::string& text = value.get_ref<const std::string&>();
    char* end = nullptr;
    double number = std::strtod(text.c_str(), &end);
    while (end && std::isspace(static_cast<unsigned char>(*end)))
        ++end;
    return end == text.c_str() + text.size() ? rounded(number) : 0;
}

long long toInteger(const nlohmann::json& record, const char* field)
{
    if (!record.is_object())
        return 0;
    auto found = record.find(field);
    return found == record.end() ? 0 : toInteger(*found);
}
