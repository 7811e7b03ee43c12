#pragma once

#include "server/lobby/Account.h"

#include <nlohmann/json.hpp>

namespace server {

/// The fields `account` and `player` of a reply.
nlohmann::json accountRecord(const Account& account);
nlohmann::json playerRecord(const Account& account, int gameId, long long now);
/// The field `player` of a reply that brings a prize. It lacks the tutorial's step and the tickets, which the client
/// itself keeps count of.
nlohmann::json playerUpdate(const Account& account, int gameId, long long now);
/// What other players see of an account: its row in lists, and its profile.
nlohmann::json rowOf(const Account& account, int gameId);
nlohmann::json profileRecord(const Account& account, int gameId);

/// The numbers of the player's items of one kind, such as YahtzeeConfigHelp::ITEM_PET.
std::vector<int> ownedItems(const Account& account, int kind);
nlohmann::json ticketRecords(const Account& account);
nlohmann::json campaignRecords(const Account& account);
/// The content of the pack that each player can buy once, as pairs: ["diamonds", 300].
nlohmann::json giftPack(int gameId);
/// The fields of a reply that say how much gold, how many diamonds and which items the player has.
nlohmann::json belongings(const Account& account);

} // namespace server
