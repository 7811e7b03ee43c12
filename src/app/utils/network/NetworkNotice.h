#pragma once

/// Tells the player that the connection to the game server is being restored: the `network_loading` of the running
/// scene.
class NetworkNotice {
public:
    static void show();
    static void hide();
};
