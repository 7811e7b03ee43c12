#pragma once

#include "app/utils/common/JsonValues.h"
#include "app/utils/config/TextTables.h"
#include "server/lobby/Lobby.h"

#include <nlohmann/json.hpp>
#include <string>

namespace server {

using nlohmann::json;

struct Request {
    Lobby& lobby;
    Account& account;
    /// The game that the player has open.
    int gameId;
    const json& fields;

    long long number(const char* field) const { return toInteger(fields, field); }
    std::string text(const char* field) const { return toText(fields, field); }
};

inline json refusal(const std::string& message, int code = 500)
{
    return {{"code", code}, {"msg", message}};
}
/// Refuses with this text of the dice game, in the player's language.
inline json refusalOf(const Request& request, const std::string& key)
{
    static TextTables texts("yahtzee");
    return refusal(texts.get(key, request.account.language));
}
/// The code for too little gold.
constexpr int kShortage = 600;

inline json balances(const Account& account)
{
    return {{"gold", account.gold}, {"diamonds", account.diamonds}};
}

/// Finds the player a seat: see Lobby::sitDown(). Returns a reply that leads the client there, or a refusal.
json takeSeat(const Request& request, const Terms& terms);
/// The `gameServer` and the `room` of a reply, with which the client connects to the table.
json wayTo(const Lobby& lobby, const Table& table);

} // namespace server
