#pragma once

#include "server/lobby/Lobby.h"

#include <nlohmann/json.hpp>

namespace server {

/// Answers the `parameter` of a request: the whole reply.
nlohmann::json answerRequest(Lobby& lobby, const nlohmann::json& parameter);

} // namespace server
