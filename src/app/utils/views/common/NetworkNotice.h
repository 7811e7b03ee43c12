#pragma once

/// Shows the player what NetworkNews tells: messages about the web server, and a notice while the game server does not
/// answer.
///
/// The notice is the `network_loading` of the running scene. It lies over the splash screen if the player comes
/// straight into a match. After eight seconds it offers a button to wait no longer, which calls the scene's
/// onConnectionGivenUp(). On the splash screen, the button leads on to a postponed call or to the hall, or closes the
/// client if the game has no hall.
class NetworkNotice {
public:
    static void listen();

    // ---- The game server

    /// Shows that the player waits to be let into a room.
    static void await();
    /// Shows that the connection is lost, unless the game has no such notice: see `Game::line`.
    static void show();
    static void hide();

    // ---- The web server

    /// Removes the notice that the server can't be reached, which asks the player to try again. Call it when their
    /// order has worked after all.
    static void takeBackUnreachable();
    static void sayNoRoom();
    /// Tells that the session has ended, and then leads to the login.
    static void askForLogin();
};
