#include "app/utils/config/ContentField.h"

#include "app/utils/config/RowId.h"
#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "engine/io/Files.h"

#include <algorithm>
#include <array>
#include <nlohmann/json.hpp>

namespace {

using OrderedJson = nlohmann::ordered_json;

struct ReadingRow {
    const std::string& table;
    const std::string& key;
    const OrderedJson& fields;
    ContentReport& report;

    std::string place(const std::string& field) const { return table + " " + key + (field.empty() ? "" : " " + field); }
    void complain(const std::string& field, const std::string& what) const
    {
        report.problems.push_back(place(field) + ": " + what);
    }
};

const ReadingRow* reading_ = nullptr;

bool take(const OrderedJson& value, int& result)
{
    return value.is_number_integer() && (result = value, true);
}
bool take(const OrderedJson& value, float& result)
{
    return value.is_number() && (result = value, true);
}
bool take(const OrderedJson& value, double& result)
{
    return value.is_number() && (result = value, true);
}
bool take(const OrderedJson& value, std::string& result)
{
    return value.is_string() && (result = value, true);
}
bool take(const OrderedJson& value, std::pair<std::string, int>& result)
{
    return value.is_array() && value.size() == 2 && take(value[0], result.first) && take(value[1], result.second);
}

template <class T> bool take(const OrderedJson& value, std::vector<T>& result)
{
    if (!value.is_array())
        return false;
    result.resize(value.size());
    return std::equal(value.begin(), value.end(), result.begin(),
                      [](const OrderedJson& from, T& to) { return take(from, to); });
}

template <class T, size_t count> bool take(const OrderedJson& value, std::array<T, count>& result)
{
    std::vector<T> list;
    if (!take(value, list) || list.size() > count)
        return false;
    std::copy(list.begin(), list.end(), result.begin());
    return true;
}

bool take(const OrderedJson& value, Vec2& result)
{
    std::array<float, 2> list{};
    return take(value, list) && (result = {list[0], list[1]}, true);
}

bool take(const OrderedJson& value, Color& result)
{
    std::array<int, 3> list{};
    return take(value, list) && (result = {list[0], list[1], list[2]}, true);
}

void noteNames(const OrderedJson& value, ContentReport::Kind kind, const std::string& pattern, const std::string& place)
{
    if (value.is_array()) {
        for (const OrderedJson& entry : value) // the entry is a name, or a pair that begins with one
            noteNames(entry.is_array() ? entry.at(0) : entry, kind, pattern, place);
        return;
    }
    const std::string text = value.is_string() ? value.get<std::string>() : value.dump();
    if (text.empty() || text == "0")
        return;
    std::string name;
    for (char letter : pattern)
        name += letter == '*' ? text : std::string(1, letter);
    reading_->report.names.push_back({kind, name, place});
}

OrderedJson keyValue(const std::string& key, bool number)
{
    const int value = RowId(key).number();
    return number && std::to_string(value) == key ? OrderedJson(value) : OrderedJson(key);
}

} // namespace

ContentField& ContentField::optional()
{
    optional_ = true;
    return *this;
}

ContentField& ContentField::names(ContentReport::Kind kind, const char* pattern)
{
    kind_ = kind;
    pattern_ = pattern;
    return *this;
}

template <class T> ContentField::operator T() const
{
    T result{};
    if (!reading_)
        return result;
    const std::string name = name_;
    const OrderedJson& row = reading_->fields;
    if (!name.empty() && !row.contains(name)) {
        if (!optional_)
            reading_->complain(name, "the field is missing");
        return result;
    }
    const OrderedJson value = name.empty() ? keyValue(reading_->key, std::is_same_v<T, int>) : row[name];
    if (!take(value, result)) {
        reading_->complain(name, value.dump() + " is of the wrong kind");
        return T{};
    }
    if (pattern_)
        noteNames(value, kind_, pattern_, reading_->place(name));
    return result;
}

template ContentField::operator int() const;
template ContentField::operator float() const;
template ContentField::operator double() const;
template ContentField::operator std::string() const;
template ContentField::operator Vec2() const;
template ContentField::operator Color() const;
template ContentField::operator std::array<int, 4>() const;
template ContentField::operator std::vector<int>() const;
template ContentField::operator std::vector<float>() const;
template ContentField::operator std::vector<std::string>() const;
template ContentField::operator std::vector<std::pair<std::string, int>>() const;

ContentReport readContentRows(const std::string& game, const std::string& table,
                              const std::function<void(const std::string& key)>& readRow)
{
    ContentReport report;
    const std::string file = "config/" + game + "/" + table + ".json";
    const std::optional<std::string> content = Files::read(file);
    const OrderedJson rows = content ? OrderedJson::parse(*content, nullptr, false) : OrderedJson();
    if (!rows.is_object())
        report.problems.push_back(content ? file + " is damaged" : file + " is missing");
    else
        for (const auto& [key, fields] : rows.items()) {
            const std::string name = game + "/" + table;
            const ReadingRow row{name, key, fields, report};
            reading_ = &row;
            readRow(key);
            reading_ = nullptr;
        }
    return report;
}
