#pragma once

#include "engine/io/Json.h"

#include <cstddef>
#include <functional>

namespace server {

/// What goes wrong between the server and its clients. Change it at any time: all lines follow at once.
struct Trouble {
    static constexpr size_t kNever = size_t(-1);

    /// Seconds by which everything from the server is late. A change does not hurry what has been sent before.
    double late = 0;
    /// Seconds by which the web server's replies, and the messages of matches, are late in addition to `late`.
    double answersLate = 0;
    double matchesLate = 0;
    /// Seconds that everything takes in each direction. Connecting takes twice as long.
    double eachWay = 0;
    /// Whether all lines die without notice: neither side receives anything, or learns that the other has gone. Dead
    /// lines stay dead when this is switched off.
    bool linesDie = false;
    /// Whether all messages of matches to the clients are lost. Matches still receive everything.
    bool matchesMute = false;
    /// How many bytes go out at a time, so that messages arrive split.
    size_t piece = kNever;
    /// How many bytes a line receives, or sends, before it breaks.
    size_t breakAfterReceived = kNever;
    size_t breakAfterSent = kNever;
    /// The position, from 0, of the one byte from the server that arrives wrong on each line.
    size_t damage = kNever;
    /// The command at which the server closes the line. The match never receives it.
    int hangsUpOn = 0;
    /// Changes the messages of matches before they are sent.
    std::function<void(json& data)> retell;

    /// How the web server answers. Lost: it does what was asked, and the reply is lost. Refused: it does nothing, and
    /// says why. Wordless: it does nothing, and gives no reason. SessionEnded: as if the account had logged in
    /// elsewhere. WebPage: a web page comes instead, as in a hotel's network before the guest has paid.
    enum Answers { Right, Lost, Refused, Wordless, SessionEnded, WebPage };
    Answers answers = Right;
    /// The number of the only request to which `answers` applies; 0 for all requests.
    int answersTo = 0;
};

} // namespace server
