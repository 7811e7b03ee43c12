#pragma once

#include <functional>

/// Tells the player that the connection to the game server is being restored: the `network_loading` of the running
/// scene, or of the splash when he comes straight into a match. A game can do without: `line.notice` of its record.
class NetworkNotice {
public:
    /// After a while it offers to leave: then `giveUp` runs, and the scene's onConnectionGivenUp(). From the splash he
    /// comes to the hall, or out of a game that has none.
    static void show(std::function<void()> giveUp = nullptr);
    static void hide();

    /// What he has asked for has not reached the web server. However often that happens, he reads it once.
    static void sayUnreachable();
};
