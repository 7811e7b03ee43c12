#include "server/tables/Manners.h"

#include "engine/base/Random.h"

namespace server {

namespace {

/// No game has a command with this number or a higher one.
constexpr int kUnknown = 500;

bool isNothing(const json& value)
{
    return value.is_null() || value == 0 || value == false || value == "" || (value.is_structured() && value.empty());
}

void dropZeros(json& record)
{
    while (!record.empty() && isNothing(record.back()))
        record.erase(record.size() - 1);
}

void writeAsTexts(json& data)
{
    if (data.is_number_integer())
        data = data.dump();
    else if (data.is_structured())
        for (json& part : data)
            writeAsTexts(part);
}

std::vector<json> inTwo(const json& data, size_t place)
{
    const json& list = data[place];
    const auto middle = list.begin() + Random::whole(1, int(list.size()) - 1);
    std::vector<json> parts(2, data);
    parts[0][place] = json(json::array_t(list.begin(), middle));
    parts[1][place] = json(json::array_t(middle, list.end()));
    return parts;
}

} // namespace

std::vector<TcpFrame> Manners::retell(int command, const json& data) const
{
    std::vector<json> parts{data};
    const auto place = inParts.find(command);
    if (place != inParts.end() && data[place->second].size() > 1 && Random::whole(0, 1))
        parts = inTwo(data, place->second);

    std::vector<TcpFrame> messages;
    if (Random::whole(1, 10) == 1)
        messages.push_back({kUnknown + Random::whole(0, 100), data});
    for (json& part : parts) {
        shorten(command, part);
        if (part.is_array() && part.size() == data.size() && records.count(command))
            part.insert(part.end(), {"of a later version", {{"a", 1}}});
        if (Random::onceIn(3))
            writeAsTexts(part);
        messages.push_back({command, std::move(part)});
    }
    return messages;
}

void Manners::shorten(int command, json& data) const
{
    const auto other = implied.find(command);
    if (other != implied.end() && data.contains(other->second) && data[other->second] == data.back())
        data.erase(data.size() - 1);
    if (shortened.count(command))
        dropZeros(data);
    const auto rows = shortRows.find(command);
    if (rows != shortRows.end())
        for (json& row : data[rows->second])
            dropZeros(row);
}

} // namespace server
