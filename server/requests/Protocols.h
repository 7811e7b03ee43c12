#pragma once

#include "server/lobby/Lobby.h"

#include <map>
#include <nlohmann/json.hpp>

namespace server {

/// Adds the requests that one game alone makes, by number: see REGISTER_TABLE. Throws when a number is taken.
void addRequests(const std::map<int, Handler>& requests);

/// Answers a request, given its `parameter`. Returns the whole reply.
nlohmann::json answerRequest(Lobby& lobby, const nlohmann::json& parameter);

} // namespace server
