#pragma once

#include "tests/ways/Places.h"

#include <ostream>
#include <string>
#include <vector>

namespace ways {

enum class Exit {
    Button,
    BackKey,
    Notice,     // by the way out that the notice of a lost line offers after some seconds
    Invitation, // on a desktop, a friend calls the player to another game
    Window,     // the player closes the client's window
    Phone,      // the phone ends the program
    Background, // the client is in the background for some seconds
    Session,    // the session ends, and the reply to the new login names only matches under way, not tables that wait
    Restart,    // the phone ends the program, and the reply to the next login names only matches under way
};
/// What happens to the line when the player leaves.
enum class Line {
    Fine,
    Cut,   // the line is cut, but the client can connect again at once
    Dead,  // the line falls silent without being closed, but the client can connect again at once
    Deaf,  // the line is cut, and for a while the server accepts new ones but never answers on them
    Away1, // there is no network for as many seconds as the name says
    Away3,
    Away10,
    Unheard, // for a second, the server receives everything, but its answers are lost; then the line is cut
    HungUp,  // for a while, the server closes the line at each farewell without reading it, but accepts new lines
    Slow,    // from the beginning on, everything takes a second to the server, and another one back
};
enum class Others {
    StayAway,
    Come,  // the others come as the player leaves
    Begin, // the match begins just before the player leaves
};
enum class Then {
    Rests,
    ComesBack,  // the player goes in again by the same way
    Elsewhere,  // the player sits down at another table
    OpensAgain, // the player opens the client again, for the same game
    OpensOther, // the player opens the client again, for another game
    GivesUp,    // the player gives up the match, if they are in it after all
    IsCalled,   // a friend calls the player to another table, for which the host app opens the client
    Lends,      // somebody else logs in on the player's phone, and plays
};

/// A way to leave a table where the player waits for others: a row in Way.cpp.
struct Way {
    Place place;
    Exit exit;
    Line line;
    Others others = Others::StayAway;
    Then then = Then::Rests;

    /// The way's name in the test, such as "LudoForTwo_Button_Away3_OthersCome".
    std::string name() const;
    friend void PrintTo(const Way& way, std::ostream* out) { *out << way.name(); }
};

/// A few ways, as different as possible. Each run of `./test` tries them.
std::vector<Way> someWays();
/// Further ways, which only `tools/ways` tries.
std::vector<Way> furtherWays();

} // namespace ways
