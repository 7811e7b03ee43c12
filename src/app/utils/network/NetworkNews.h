#pragma once

#include <functional>
#include <string>

/// What the player should know of the web server and of the line to a game server. Code that talks to them calls a
/// function here, and shows nothing itself: `notify(NetworkNews::unreachable)`. NetworkNotice sets the functions, and
/// shows the news over what lies on the screen.
struct NetworkNews {
    /// The player waits for an answer, until the function that this returns is called or destroyed.
    static inline std::function<std::function<void()>()> waits;
    /// The web server has a text for the player.
    static inline std::function<void(const std::string& text)> message;
    /// The web server cannot be reached.
    static inline std::function<void()> unreachable;
    /// The web server's answer cannot be read.
    static inline std::function<void()> damaged;
    static inline std::function<void()> sessionEnded;
    /// The web server's reply leads into no room.
    static inline std::function<void()> noRoom;

    /// The line is lost, or the game server does not answer.
    static inline std::function<void()> lineLost;
    /// The game server has answered, and the line is open again.
    static inline std::function<void()> lineOpen;
};
