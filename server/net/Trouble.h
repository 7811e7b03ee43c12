#pragma once

#include "engine/io/Json.h"

#include <cstddef>
#include <functional>

namespace server {

/// What goes wrong between the server and its clients. Change it at any time: all lines follow at once.
struct Trouble {
    static constexpr size_t kNever = size_t(-1);

    /// Seconds that everything is late. What piles up meanwhile arrives in one piece.
    double late = 0;
    /// The same only for what the web server answers, or for what matches say.
    double answersLate = 0;
    double matchesLate = 0;
    /// Seconds that all is on its way, to the server and back. A new line takes two ways more to come about.
    double eachWay = 0;
    /// Lines die without a word: those that there are, and those that are taken as long as this lasts. Neither side
    /// hears the other any more, or that it has gone.
    bool linesDie = false;
    /// Matches hear all, and what they say is lost.
    bool matchesMute = false;
    /// How many bytes go out at a time, so that messages arrive split.
    size_t piece = kNever;
    /// A line breaks once so many bytes have come in over it, or gone out.
    size_t breakAfterReceived = kNever;
    size_t breakAfterSent = kNever;
    /// Which byte of all that goes out over a line, from 0, arrives wrong.
    size_t damage = kNever;
    /// A line ends with this command, by its number, and the match never hears it.
    int hangsUpOn = 0;
    /// Changes what matches say.
    std::function<void(json& data)> retell;

    /// What the client hears when it has asked for something. All has been done, and nobody learns of it; nothing has
    /// been done, with words or without; somebody else has logged in; a network wants to be paid first.
    enum Answers { Right, Lost, Refused, Wordless, SessionEnded, WebPage };
    Answers answers = Right;
    /// Only to this request, by its number. 0 is all of them.
    int answersTo = 0;
};

} // namespace server
