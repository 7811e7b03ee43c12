#pragma once

#include <cstddef>

namespace server {

/// What goes wrong between the server and its clients. Change it at any time: all lines follow at once.
struct Trouble {
    static constexpr size_t kNever = size_t(-1);

    /// Seconds that everything is late. What piles up meanwhile arrives in one piece.
    double late = 0;
    /// How many bytes go out at a time, so that messages arrive split.
    size_t piece = kNever;
    /// A line breaks once so many bytes have come in over it, or gone out.
    size_t breakAfterReceived = kNever;
    size_t breakAfterSent = kNever;
    /// Which byte of all that goes out over a line, from 0, arrives wrong.
    size_t damage = kNever;
};

} // namespace server
