#pragma once

#include "server/lobby/Account.h"

#include <nlohmann/json.hpp>

namespace server {

/// The `account` and the `player` of a reply.
nlohmann::json accountRecord(const Account& account);
nlohmann::json playerRecord(const Account& account, int gameId, long long now);
/// The same within other replies: the client itself keeps count of the tutorial's steps and of the tickets it uses up.
nlohmann::json playerUpdate(const Account& account, int gameId, long long now);
/// What others may see of him: in a list of players, and when they look closer.
nlohmann::json rowOf(const Account& account, int gameId);
nlohmann::json profileRecord(const Account& account, int gameId);

/// Items of the dice game, of a kind that YahtzeeConfigHelp knows.
std::vector<int> ownedItems(const Account& account, int kind);
nlohmann::json ticketRecords(const Account& account);
nlohmann::json campaignRecords(const Account& account);
/// What the pack holds that each player is offered once, as pairs: ["diamonds", 300].
nlohmann::json giftPack(int gameId);
/// All that a prize of the dice game may have changed.
nlohmann::json belongings(const Account& account);

} // namespace server
