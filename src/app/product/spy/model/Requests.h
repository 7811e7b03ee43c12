#pragma once

namespace spy {

/// Requests to the web server that only the spy game makes: see HttpRequest. Both lead into a match.
struct Requests {
    static constexpr int kPlayAnywhere = 1061; // language, playerId

    static void play(int hid, long long ante);
    static void playAnywhere();
};

} // namespace spy
