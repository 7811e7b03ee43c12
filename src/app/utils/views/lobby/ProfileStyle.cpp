#include "app/utils/views/lobby/ProfileStyle.h"

#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/io/Json.h"

#include <algorithm>
#include <cmath>

using nlohmann::json;

std::string ProfileStyle::rateOf(const Games& games)
{
    if (games.won <= 0 || games.played <= 0)
        return "0%";
    return std::to_string(std::lround(100 * double(games.won) / double(games.played))) + "%";
}

std::string ProfileStyle::wonOf(const Games& games)
{
    return fillMarkers(clientTexts.get("WON_OF_PLAYED"),
                       {{"won", std::to_string(games.won)}, {"played", std::to_string(games.played)}});
}

ProfileStyle::Value ProfileStyle::number(const char* field)
{
    return [field](const json& player) { return std::to_string(std::max(toInteger(player, field), 0LL)); };
}

ProfileStyle::Value ProfileStyle::amount(const char* field)
{
    return [field](const json& player) { return NumberFormatInternational(double(toInteger(player, field))); };
}

ProfileStyle::Value ProfileStyle::name(const char* key, const char* field)
{
    return [=](const json& player) { return LobbyStyle::text(key + std::to_string(toInteger(player, field))); };
}
