#pragma once

#include "app/Game.h"

#include <nlohmann/json_fwd.hpp>

class UserData;

/// Leads into the match that a reply names with a `gameServer` and a `room`, if its game is of this `kind`. If not, the
/// player reads that there is no such room, and the log says why. `args` holds what the caller knows of the match, and
/// `before` runs before it opens.
void enterNamedRoom(const nlohmann::json& reply, Game::Kind kind, GameEntryArgs args = {},
                    const std::function<void()>& before = nullptr);
/// Leads into the room that a reply names after a request to join one. If the reply names another match of the player's
/// instead, which still runs, leads there, whatever game it is.
void enterJoinedRoom(const nlohmann::json& reply, Game::Kind kind, const GameEntryArgs& args = {},
                     const std::function<void()>& before = nullptr);
/// Like enterJoinedRoom() for a Game::OpenGame. Also takes over the gold that is left, if the reply says it.
void enterOpenRoom(const nlohmann::json& reply, UserData& account);
/// Like enterNamedRoom() for a Game::OpenGame. `isLogin`: whether this is the reply to the login.
void gotoGameScene(const nlohmann::json& reply, bool isLogin = false);
