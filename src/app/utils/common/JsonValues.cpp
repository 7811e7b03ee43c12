#include "app/utils/common/JsonValues.h"

#include "engine/io/Json.h"

#include <cerrno>
#include <cmath>
#include <cstdlib>
#include <map>

namespace {

const json kNothing;

long long rounded(double value)
{
    constexpr double kLargest = 9e18;
    if (!std::isfinite(value) || std::fabs(value) >= kLargest)
        return 0;
    const double whole = std::floor(value); // floor(value + 0.5) would change large numbers
    return (long long)(whole) + (value - whole >= 0.5);
}

} // namespace

const json& fieldOf(const json& record, const char* field)
{
    if (!record.is_object())
        return kNothing;
    auto found = record.find(field);
    return found == record.end() ? kNothing : *found;
}

const json& fieldOf(const json& list, int index)
{
    return list.is_array() && index >= 0 && size_t(index) < list.size() ? list[size_t(index)] : kNothing;
}

bool hasField(const json& record, const char* field)
{
    return !fieldOf(record, field).is_null();
}

bool hasRecord(const json& record, const char* field)
{
    const json& value = fieldOf(record, field);
    return value.is_object() && !value.empty();
}

long long toInteger(const json& value)
{
    if (value.is_number_integer())
        return value.get<long long>();
    if (value.is_number())
        return rounded(value.get<double>());
    return value.is_string() ? toInteger(value.get_ref<const std::string&>()) : 0;
}

/// Reads a whole number exactly, even one that a double would change, and rounds any other number.
long long toInteger(const std::string& text)
{
    const auto isAll = [&text](const char* end) {
        while (std::isspace(static_cast<unsigned char>(*end)))
            ++end;
        return end == text.c_str() + text.size();
    };
    char* end = nullptr;
    errno = 0;
    const long long whole = std::strtoll(text.c_str(), &end, 10);
    if (isAll(end) && errno == 0)
        return whole;
    const double number = std::strtod(text.c_str(), &end);
    return isAll(end) ? rounded(number) : 0;
}

std::string toText(const json& value)
{
    if (value.is_string())
        return value.get<std::string>();
    return value.is_number() ? Json::encode(value) : std::string();
}

bool toFlag(const json& value)
{
    return value == true || toInteger(value) != 0;
}

std::vector<json> toList(const json& value)
{
    if (value.is_array())
        return {value.begin(), value.end()};
    if (!value.is_object())
        return {};
    std::multimap<long long, json> rows; // sorted as numbers: as texts, 10 comes before 2
    for (const auto& [key, row] : value.items())
        rows.emplace(toInteger(key), row);
    std::vector<json> list;
    for (const auto& [number, row] : rows)
        list.push_back(row);
    return list;
}

std::vector<int> toIntegers(const json& value)
{
    std::vector<int> numbers;
    for (const json& each : toList(value))
        numbers.push_back(int(toInteger(each)));
    return numbers;
}

json decodedJson(const json& value)
{
    if (!value.is_string())
        return value;
    return Json::decode(value.get_ref<const std::string&>()).value_or(json());
}
