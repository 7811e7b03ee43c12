#pragma once

/// Shows what there is to tell of the network (see NetworkNews): what the web server has to say, and that the player
/// waits for the game server.
///
/// The latter is the `network_loading` of the running scene, or of the splash when he comes straight into a match.
/// Eight seconds after it has begun it offers a way out: he gives up his room, and the scene's onConnectionGivenUp()
/// runs. From the splash he comes to the hall, or out of a game that has none.
class NetworkNotice {
public:
    /// From now on all news come here.
    static void listen();

    // ---- The game server

    /// He has asked to be let in.
    static void await();
    /// The line is lost, or the server says nothing. A game can do without: `line.notice` of its record.
    static void show();
    /// The server has answered.
    static void hide();

    // ---- The web server

    /// What he has asked for has not reached it. However often that happens, he reads it once.
    static void sayUnreachable();
    /// There is no room for him.
    static void sayNoRoom();
    /// The session has ended. He reads why, and logs in anew.
    static void askForLogin();
};
