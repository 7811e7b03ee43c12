#pragma once

#include <functional>
#include <string>

/// What the player should know of the web server and of the line to a game server. Code that talks to them calls a
/// function here, and shows nothing itself: `notify(NetworkNews::unreachable)`. NetworkNotice sets the functions, and
/// shows the news over what lies on the screen.
struct NetworkNews {
    /// Called when the player begins to wait for an answer. They wait until the returned function is called or
    /// destroyed.
    static inline std::function<std::function<void()>()> waits;
    /// Called when the player waits to be let into a room, right after `waits`. `cancel`: what to call if they no
    /// longer want to wait; `since`: when the wait began, by the stage's clock.
    static inline std::function<void(double since, std::function<void()> cancel)> mayCancel;
    static inline std::function<void(const std::string& text)> message;
    /// Called when the web server cannot be reached.
    static inline std::function<void()> unreachable;
    /// Called when the web server has not answered a wish to enter a room: the player may have a seat there, and is
    /// then led to it.
    static inline std::function<void()> seatUnknown;
    /// Called when the web server's answer cannot be read.
    static inline std::function<void()> damaged;
    static inline std::function<void()> sessionEnded;
    /// Called when the web server's reply leads into no room.
    static inline std::function<void()> noRoom;

    /// Called when the line is lost, or the game server does not answer.
    static inline std::function<void()> lineLost;
    /// Called when a lost line is open again, or is closed for good: nobody has to read of the loss any more.
    static inline std::function<void()> lineOpen;
};
