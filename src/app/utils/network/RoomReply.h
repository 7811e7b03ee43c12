#pragma once

#include "app/Game.h"

#include <nlohmann/json_fwd.hpp>

class UserData;

/// Leads into the match that a reply names with a `gameServer` and a `room`. `args` holds what the caller knows of the
/// match, and `before` runs before it opens.
///
/// Only games of `kind` are entered. When the reply leads nowhere, the player is told, and the log says why.
void enterNamedRoom(const nlohmann::json& reply, Game::Kind kind, GameEntryArgs args = {},
                    const std::function<void()>& before = nullptr);
/// Leads into the room that the reply to a request to join names. The reply may name another match of the player's that
/// still runs, of whatever game: then it leads there. If the player has given that match up, they read that they have
/// to wait.
void enterJoinedRoom(const nlohmann::json& reply, Game::Kind kind, const GameEntryArgs& args = {},
                     const std::function<void()>& before = nullptr);
/// Leads into a match of an open game: for `done` of a request. The reply may say what gold is left.
void enterOpenRoom(const nlohmann::json& reply, UserData& account);
