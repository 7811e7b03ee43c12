#pragma once

#include "app/GameEntryArgs.h"

namespace ludo {

/// The ways into a Ludo match: they log in to the game server of `args`, for the room model that the caller has made,
/// and open the match scene once the server lets the player in. Otherwise he stays where he is, and reads why.
///
/// The scene then takes over: it sets what a new connection says and who hears the answer to the login, and opens the
/// gate behind which all messages wait until it is ready.
class AppEnterGameScene {
public:
    /// Into the room of the model.
    static void gotoRoomScene(const GameEntryArgs& args);
    /// Into the lobby of a team, where the player waits until its match begins. See TeamEntry.
    static void gotoRoomTeamScene(const GameEntryArgs& args);

    /// Why the server does not let a player in; "" for a status that nobody is told of.
    static std::string getLoginTip(int status);
};

} // namespace ludo
