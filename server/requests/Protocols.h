#pragma once

#include "server/lobby/Lobby.h"

#include <map>
#include <nlohmann/json.hpp>

namespace server {

/// Adds the requests that only one game makes: see REGISTER_TABLE. Throws when another request has the same number.
void addRequests(const std::map<int, Handler>& requests);

nlohmann::json answerRequest(Lobby& lobby, const nlohmann::json& parameter);

} // namespace server
