#pragma once

#include <functional>

/// Tells the player that the connection to the game server is being restored: the `network_loading` of the running
/// scene. A game can do without: `line.notice` of its record.
class NetworkNotice {
public:
    /// After a while it offers to leave: then `giveUp` runs, and the scene's onConnectionGivenUp().
    static void show(std::function<void()> giveUp = nullptr);
    static void hide();
};
