#pragma once

/// The player waits for the game server: the `network_loading` of the running scene, or of the splash when he comes
/// straight into a match. Eight seconds after it has begun it offers a way out: he gives up his room, and the scene's
/// onConnectionGivenUp() runs. From the splash he comes to the hall, or out of a game that has none.
class NetworkNotice {
public:
    /// He has asked to be let in.
    static void await();
    /// The line is lost, or the server says nothing. A game can do without: `line.notice` of its record.
    static void show();
    /// The server has answered.
    static void hide();

    /// What he has asked for has not reached the web server. However often that happens, he reads it once.
    static void sayUnreachable();
};
