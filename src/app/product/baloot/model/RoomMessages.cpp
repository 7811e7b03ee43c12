#include "app/product/baloot/model/RoomMessages.h"

#include <algorithm>

namespace baloot {

RoomInfo RoomInfo::read(const json& data)
{
    RoomInfo info;
    json count, players;
    Entries::readFields(data, info.entry_id, info.room_id, info.room_type, info.room_state, info.min_gold,
                        info.room_gold, std::ignore, count, players);
    if (count.is_array())
        players = count;
    else if (!count.is_null())
        info.cur_count = int(toInteger(count));
    info.players = Entries::read<std::vector<PlayerRow>>(players);
    return info;
}

json RoomInfo::write() const
{
    return {entry_id,
            room_id,
            room_type,
            room_state,
            min_gold,
            room_gold,
            0,
            cur_count.value_or(0),
            Entries::write(players)};
}

ProjectMenu ProjectMenu::read(const json& data)
{
    ProjectMenu menu;
    for (const json& list : toList(data))
        for (Cards& project : Entries::read<Projects>(list))
            if (!project.empty())
                menu.projects.push_back(std::move(project));
    return menu;
}

TeamTotal TeamTotal::read(const json& data)
{
    TeamTotal team;
    team.score = int(toInteger(data, 0));
    const std::vector<json> entries = toList(data);
    for (size_t i = 1; i < entries.size(); ++i)
        if (entries[i].is_array())
            team.players.push_back(Entries::read<ResultPlayer>(entries[i]));
    return team;
}

json TeamTotal::write() const
{
    json data{score};
    for (const ResultPlayer& player : players)
        data.push_back(Entries::write(player));
    return data;
}

TableCards TableCards::read(const json& data)
{
    TableCards table{Entries::read<std::vector<CardPlayed>>(data)};
    table.cards.erase(
        std::remove_if(table.cards.begin(), table.cards.end(), [](const CardPlayed& each) { return each.card <= 0; }),
        table.cards.end());
    return table;
}

PlayerLeft PlayerLeft::read(const json& data)
{
    const json& removed = fieldOf(data, 1);
    return {toInteger(data, 0), !removed.is_null() && removed != json(false)};
}

} // namespace baloot
