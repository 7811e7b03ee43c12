#pragma once

#include "server/lobby/Lobby.h"

#include <map>
#include <nlohmann/json.hpp>

namespace server {

/// What games ask of their own, by number: see REGISTER_TABLE. Throws when one is taken.
void addRequests(const std::map<int, Handler>& requests);

/// Answers the `parameter` of a request: the whole reply.
nlohmann::json answerRequest(Lobby& lobby, const nlohmann::json& parameter);

} // namespace server
