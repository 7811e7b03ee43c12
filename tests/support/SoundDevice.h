#pragma once

#include "engine/audio/Audio.h"
#include "tests/support/Eventually.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <string>

/// A WAV file with a hum of so many seconds.
inline std::string hum(double seconds)
{
    auto number = [](size_t value) {
        return std::string{char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
    };
    std::string samples(size_t(8000 * seconds), '\x80');
    for (size_t i = 0; i < samples.size(); i += 40)
        samples[i] = '\xF0';
    // One channel of unsigned bytes, 8,000 a second.
    std::string format = std::string("\1\0\1\0", 4) + number(8000) + number(8000) + std::string("\1\0\x08\0", 4);
    return "RIFF" + number(36 + samples.size()) + "WAVEfmt " + number(16) + format + "data" + number(samples.size()) +
           samples;
}

/// An MP3 file with so many seconds of silence. A WAV file would not do for music whose file name ends with ".mp3".
inline std::string silentMp3(double seconds)
{
    std::string frame("\xFF\xFB\x90\x00", 4);
    frame.resize(417);
    std::string file;
    for (double time = 0; time < seconds; time += 0.026) // a frame lasts 26 ms
        file += frame;
    return file;
}

/// Checks what the sound device plays, and silences it at the end of the test.
class SoundDevice {
public:
    ~SoundDevice()
    {
        Audio::stopEffects();
        Audio::stopMusic();
        EXPECT_TRUE(plays(0, false));
    }

    /// Waits until exactly `effects` effects play, and music plays or is silent, as `music` says.
    static bool plays(int effects, bool music)
    {
        // While another thread opens the device, its channels cannot be asked.
        const auto playing = [] { return Mix_QuerySpec(nullptr, nullptr, nullptr) ? Mix_Playing(-1) : 0; };
        return eventually([=] { return playing() == effects && bool(Mix_PlayingMusic()) == music; });
    }
};
