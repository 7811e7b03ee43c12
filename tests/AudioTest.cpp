/*
 * Plays small generated sound files through Audio and asks SDL_mixer what is really sounding.
 * Effects are counted by channel and music is a yes or no. The mixer goes on in its own time, so
 * the tests poll for a state instead of checking it once, and each test ends by waiting for
 * silence.
 */
#include "engine/audio/Audio.h"
#include "engine/io/BytePacker.h"
#include "engine/io/Files.h"
#include "support/Eventually.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

namespace {

/// A WAV file with a hum of so many seconds.
std::string hum(double seconds)
{
    // Four bytes with the lowest first, as WAV wants them: 8000 is 0x1F40 and becomes 40 1F 00 00.
    auto number = [](size_t value) {
        return std::string{char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
    };
    // 0x80 is the middle of unsigned samples, and so silence. A peak at every 40th of 8,000
    // samples a second makes a hum of 200 Hz.
    std::string samples(size_t(8000 * seconds), '\x80');
    for (size_t i = 0; i < samples.size(); i += 40)
        samples[i] = '\xF0';
    // One channel of unsigned bytes, 8,000 a second.
    std::string format = std::string("\1\0\1\0", 4) + number(8000) + number(8000) + std::string("\1\0\x08\0", 4);
    // 36 is the length of the header after the first size field: 4 for WAVE, 24 for the format
    // chunk and 8 for the head of the data chunk. A hum of 0.3 seconds has 2,400 samples and gives
    // 2436.
    return "RIFF" + number(36 + samples.size()) + "WAVEfmt " + number(16) + format + "data" + number(samples.size()) +
           samples;
}

class AudioTest : public testing::Test {
protected:
    AudioTest()
    {
        Files::write("sound/long.wav", hum(20));
        Files::write("sound/short.wav", hum(0.3));
        Files::write("sound/broken.mp3", "no sound at all");
    }
    ~AudioTest() override
    {
        Audio::stopEffects();
        Audio::stopMusic();
        // The next test counts channels from zero, so nothing may be left sounding.
        EXPECT_TRUE(playing(0, false));
    }

    static bool playing(int effects, bool music)
    {
        return eventually([=] { return Mix_Playing(-1) == effects && bool(Mix_PlayingMusic()) == music; });
    }
};

TEST_F(AudioTest, EffectsSoundTogetherAndEndAlone)
{
    Audio::preload("sound/short.wav");
    Audio::play("sound/long.wav");
    Audio::play("sound/long.wav");
    Audio::play("sound/short.wav", true);
    EXPECT_TRUE(playing(3, false));
    Audio::play("sound/short.wav");
    EXPECT_TRUE(playing(4, false));
    // The fourth effect has ended by itself. Two long ones remain, and the short one that repeats.
    EXPECT_TRUE(playing(3, false)) << "a short effect goes on";
    Audio::pauseEffects();
    EXPECT_TRUE(eventually([] { return Mix_Paused(-1) == 3; }));
    Audio::resumeEffects();
    EXPECT_TRUE(eventually([] { return Mix_Paused(-1) == 0; }));
    // Unloading a file also stops both of its effects, which leaves the repeating short one.
    Audio::unload("sound/long.wav");
    EXPECT_TRUE(playing(1, false));
    Audio::stopEffects();
    EXPECT_TRUE(playing(0, false));
}

TEST_F(AudioTest, MusicReplacesMusic)
{
    Audio::playMusic("sound/long.wav", true);
    EXPECT_TRUE(playing(0, true));
    Audio::pauseMusic();
    EXPECT_TRUE(eventually([] { return Mix_PausedMusic() == 1; }));
    Audio::resumeMusic();
    EXPECT_TRUE(eventually([] { return Mix_PausedMusic() == 0; }));
    // Takes the place of the long, repeating music. If that were still playing, the wait for
    // silence would fail.
    Audio::playMusic("sound/short.wav");
    EXPECT_TRUE(playing(0, false)) << "music that was to play once goes on";
    Audio::playMusic("sound/short.wav", true);
    EXPECT_TRUE(playing(0, true));
    Audio::play("sound/long.wav");
    Audio::stopMusic();
    EXPECT_TRUE(playing(1, false));
}

TEST_F(AudioTest, WhatIsMissingOrBrokenIsSilent)
{
    testing::internal::CaptureStderr();
    // An empty name, a missing file, a folder and a file without sound in it.
    for (const char* file : {"", "click", "sound", "sound/broken.mp3"}) {
        for (int tap = 0; tap < 3; ++tap)
            Audio::play(file);
        Audio::preload(file);
        Audio::unload(file);
        Audio::playMusic(file);
    }
    Audio::play("sound/long.wav");
    EXPECT_TRUE(playing(1, false));
    std::string log = testing::internal::GetCapturedStderr();
    // The first and the last mention are the same, so the log names the missing file at most once,
    // although it was asked for six times. No mention at all would pass too.
    EXPECT_EQ(log.find("click"), log.rfind("click")) << log;
}

} // namespace
