#pragma once

#include "app/Game.h"

#include <nlohmann/json_fwd.hpp>

class UserData;

/// The way from a reply of the server into the match that it names with a `gameServer` and a `room`: the same for all
/// requests. `args` holds what the caller knows of the match, and `before` runs before it opens.
///
/// Only games of this kind are entered. When a reply leads nowhere the player is told, and the log says why.
void enterNamedRoom(const nlohmann::json& reply, Game::Kind kind, GameEntryArgs args = {},
                    const std::function<void()>& before = nullptr);
/// The same for a request to join one. Its reply may name a match of his that runs, of whatever game: he is led to
/// that, unless he has given it up, and reads then that he has to wait.
void enterJoinedRoom(const nlohmann::json& reply, Game::Kind kind, const GameEntryArgs& args = {},
                     const std::function<void()>& before = nullptr);
/// `done` of a request that leads into a match of an open game. The reply may say what gold is left.
void enterOpenRoom(const nlohmann::json& reply, UserData& account);
