/*
 * Plays generated sounds through Audio and counts what SDL_mixer really has running. playing()
 * compares the number of effects and the presence of music on the device. Frames matter, because
 * the same effect requested repeatedly within one frame sounds once, so tests call
 * Audio::endFrame() where they want a second one.
 */
#include "engine/audio/Audio.h"
#include "engine/io/Files.h"
#include "support/SoundDevice.h"

#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

namespace {

class AudioTest : public testing::Test {
protected:
    AudioTest()
    {
        Files::write("sound/long.wav", hum(20));
        Files::write("sound/short.wav", hum(0.3));
        Files::write("sound/broken.mp3", "no sound at all");
        Audio::endFrame(); // begins a new frame, so that sounds of the previous test can begin again
    }

    static bool playing(int effects, bool music) { return SoundDevice::plays(effects, music); }

    SoundDevice device;
};

TEST_F(AudioTest, EffectsSoundTogetherAndEndAlone)
{
    Audio::preload("sound/short.wav");
    Audio::play("sound/long.wav");
    Audio::endFrame();
    Audio::play("sound/long.wav");
    // Two long effects in separate frames and this loop make three.
    Audio::play("sound/short.wav", true);
    EXPECT_TRUE(playing(3, false));
    // The loop does not stand in for a single play, so a fourth effect starts. It ends after 0.3
    // seconds, which leaves three.
    Audio::play("sound/short.wav");
    EXPECT_TRUE(playing(4, false));
    EXPECT_TRUE(playing(3, false)) << "a short effect goes on";
    Audio::pauseEffects();
    // With -1, Mix_Paused() returns the number of paused channels.
    EXPECT_TRUE(eventually([] { return Mix_Paused(-1) == 3; }));
    Audio::resumeEffects();
    EXPECT_TRUE(eventually([] { return Mix_Paused(-1) == 0; }));
    // Ends both long effects, and the looping short one remains.
    Audio::unload("sound/long.wav");
    EXPECT_TRUE(playing(1, false));
    Audio::stopEffects();
    EXPECT_TRUE(playing(0, false));
}

TEST_F(AudioTest, ManyAtOnceSoundAsOne)
{
    for (int guess = 0; guess < 5; ++guess)
        Audio::play("sound/long.wav");
    EXPECT_TRUE(playing(1, false));
    Audio::play("sound/long.wav", true);
    EXPECT_TRUE(playing(2, false)) << "who wants a loop gets it";
    Audio::stopEffects();
    Audio::play("sound/long.wav");
    EXPECT_TRUE(playing(1, false)) << "what has been ended may begin again at once";
    Audio::unload("sound/long.wav");
    EXPECT_TRUE(playing(0, false));
    Audio::play("sound/long.wav");
    EXPECT_TRUE(playing(1, false));
}

TEST_F(AudioTest, MusicReplacesMusic)
{
    Audio::playMusic("sound/long.wav", true);
    EXPECT_TRUE(playing(0, true));
    Audio::pauseMusic();
    EXPECT_TRUE(eventually([] { return Mix_PausedMusic() == 1; }));
    Audio::resumeMusic();
    EXPECT_TRUE(eventually([] { return Mix_PausedMusic() == 0; }));
    // Without the second argument the music plays once and is over after 0.3 seconds.
    Audio::playMusic("sound/short.wav");
    EXPECT_TRUE(playing(0, false)) << "music that was to play once goes on";
    Audio::playMusic("sound/short.wav", true);
    EXPECT_TRUE(playing(0, true));
    Audio::play("sound/long.wav");
    Audio::stopMusic();
    EXPECT_TRUE(playing(1, false));
}

TEST_F(AudioTest, WhileSomebodySpeaksNothingNewSounds)
{
    Audio::pauseEffects();
    Audio::pauseMusic();
    Audio::play("sound/long.wav");
    Audio::play("sound/short.wav", true);
    Audio::playMusic("sound/long.wav", true);
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    EXPECT_TRUE(playing(0, false));
    Audio::resumeEffects();
    Audio::resumeMusic();
    // The loop and the music begin now. The single long effect that was requested during the pause
    // is dropped, although it would have lasted 20 seconds.
    EXPECT_TRUE(playing(1, true)) << "what goes on and on, and nothing that is over";
}

TEST_F(AudioTest, WhatIsMissingOrBrokenIsSilent)
{
    testing::internal::CaptureStderr();
    for (const char* file : {"", "click", "sound", "sound/broken.mp3"}) {
        // Repeated taps on a missing sound may not fill the log: "click" must appear at most once.
        for (int tap = 0; tap < 3; ++tap)
            Audio::play(file);
        Audio::preload(file);
        Audio::unload(file);
        Audio::playMusic(file);
    }
    // After all these failures a good file must still play.
    Audio::play("sound/long.wav");
    EXPECT_TRUE(playing(1, false));
    std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(log.find("click"), log.rfind("click")) << log;
}

} // namespace
