#pragma once

namespace spy {

/// The spy game's requests to the web server: see HttpRequest. Both lead into a room.
struct Requests {
    static constexpr int kPlayAnywhere = 1061; // the request's fields: language, playerId

    static void play(int hid, long long ante);
    static void playAnywhere();
};

} // namespace spy
