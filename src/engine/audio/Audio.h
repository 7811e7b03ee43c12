#pragma once

#include <string>

/// Sounds, by the names of their files. Opening the device, reading and decoding happen on a thread of their own, which
/// takes the calls in their order: none holds up a frame. What cannot be heard, for want of a file or of a device, is
/// silence.
class Audio {
public:
    /// What is played from now on belongs to another frame.
    static void endFrame();

    // ---- Effects. Several sound at the same time, also of one file.

    /// An effect that loops sounds until stopEffects(). Any other begins once in a frame: twice the same at the same
    /// moment is only louder.
    static void play(const std::string& file, bool loop = false);
    /// Makes the first play() as prompt as the later ones.
    static void preload(const std::string& file);
    /// Frees what the file's sound takes in memory, and ends it where it plays.
    static void unload(const std::string& file);
    static void stopEffects();
    /// Ends all effects, and frees what they take in memory.
    static void releaseEffects();
    /// Until resumeEffects() nothing is heard: those that play are held, and new ones do not sound. One that loops
    /// begins then.
    static void pauseEffects();
    static void resumeEffects();

    // ---- Music. One piece at a time.

    /// In place of the piece that plays.
    static void playMusic(const std::string& file, bool loop = false);
    static void stopMusic();
    /// What is to play meanwhile begins with resumeMusic().
    static void pauseMusic();
    static void resumeMusic();
};
