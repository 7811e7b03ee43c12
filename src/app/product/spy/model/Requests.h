#pragma once

namespace spy {

/// What the spy game alone asks the web server: see HttpRequest. Both lead into a match.
struct Requests {
    static constexpr int kPlayAnywhere = 1061; // language, playerId

    static void play(int hid, long long ante);
    static void playAnywhere();
};

} // namespace spy
