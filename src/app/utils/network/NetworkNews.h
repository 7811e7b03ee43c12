#pragma once

#include <functional>
#include <string>

/// What the player should know of the web server and of his line to a game server. Who talks to them tells it here, and
/// shows nothing: `notify(NetworkNews::unreachable)`. NetworkNotice shows it, since it knows what lies on the screen.
struct NetworkNews {
    /// He waits for an answer: until what this returns is called, or has gone.
    static inline std::function<std::function<void()>()> waits;
    /// The web server says something to him.
    static inline std::function<void(const std::string& text)> message;
    /// What he has asked for has not reached it.
    static inline std::function<void()> unreachable;
    /// Its answer was none.
    static inline std::function<void()> damaged;
    static inline std::function<void()> sessionEnded;
    /// It has no room for him.
    static inline std::function<void()> noRoom;

    /// The line is lost, or the game server says nothing; and it has answered.
    static inline std::function<void()> lineLost;
    static inline std::function<void()> lineStands;
};
