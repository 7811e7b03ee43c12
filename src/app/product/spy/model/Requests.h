#pragma once

namespace spy {

/// The spy game's requests to the web server: see HttpRequest.
struct Requests {
    static constexpr int kPlayAnywhere = 1061;

    static void play(int hid, long long ante);
    static void playAnywhere();
};

} // namespace spy
