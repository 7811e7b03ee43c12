#pragma once

#include "tests/ways/Places.h"

#include <ostream>
#include <string>
#include <vector>

namespace ways {

/// How he leaves.
enum class Exit {
    Button,     // with its question
    BackKey,    // with its question
    Notice,     // of the lost line, which offers a way out after some seconds
    Invitation, // a friend of another game calls him, on the desktop
    Window,     // he closes it
    Phone,      // it ends the program
    Background, // for some seconds
    Session,    // it ends, and he logs in anew, by a login that knows only of matches under way
    Restart,    // the program ends, and the next login knows only of those, too
};
/// What becomes of his line when he leaves.
enum class Line {
    Fine,
    Cut,   // another one gets through
    Dead,  // without a word; another one gets through
    Deaf,  // cut, and for a while the server takes others and never answers
    Away1, // he has no network for so many seconds
    Away3,
    Away10,
    Unheard, // the server hears him, and its answer is lost
    HungUp,  // for a while the server ends each line with his farewell, and lets him in again
    Slow,    // from the beginning on all takes a second, to the server and back
};
enum class Others {
    StayAway,
    Come,  // as he leaves, and the match begins soon after
    Begin, // the match has begun when he leaves, and he has yet to hear of it
};
enum class Then {
    Rests,
    ComesBack,  // to the same table
    Elsewhere,  // he sits down at another table
    OpensAgain, // the client, for the same game
    OpensOther, // the client, for another game
    GivesUp,    // he is in the match after all, and gives it up
    IsCalled,   // a friend calls him to another game's table, and the host opens the client for that
    Lends,      // somebody else logs in on his phone, and plays
};

/// Somebody waits for others, and leaves: a row in Way.cpp.
struct Way {
    Place place;
    Exit exit;
    Line line;
    Others others = Others::StayAway;
    Then then = Then::Rests;

    /// "LudoForTwo_Button_Away3_OthersCome", without what is as usual.
    std::string name() const;
    friend void PrintTo(const Way& way, std::ostream* out) { *out << way.name(); }
};

/// A few that have something of everything: each `./test` goes these.
std::vector<Way> someWays();
/// `tools/ways` goes these, too.
std::vector<Way> furtherWays();

} // namespace ways
