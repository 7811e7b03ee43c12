#pragma once

#include <string>

/// Sounds, by the names of their files. Opening the device, reading and decoding happen on a thread of their own, which
/// takes the calls in their order: none holds up a frame. Without a file or a device there is silence.
class Audio {
public:
    /// Marks the end of a frame, for play().
    static void endFrame();

    // ---- Effects. Several sound at the same time, also of one file.

    /// Plays an effect; one that loops sounds until stopEffects(). Any other begins at most once in a frame, since two
    /// at the same moment would only be louder.
    static void play(const std::string& file, bool loop = false);
    /// Makes the first play() as prompt as the later ones.
    static void preload(const std::string& file);
    /// Frees the memory of a sound, and stops it if it plays.
    static void unload(const std::string& file);
    static void stopEffects();
    /// Ends all effects, and frees the memory of their sounds.
    static void releaseEffects();
    /// Holds the effects that play until resumeEffects(). New ones are dropped, unless they loop: those begin then.
    static void pauseEffects();
    static void resumeEffects();

    // ---- Music. One piece at a time.

    /// Replaces the piece that plays.
    static void playMusic(const std::string& file, bool loop = false);
    static void stopMusic();
    /// Holds the piece that plays until resumeMusic(). A new one begins only then.
    static void pauseMusic();
    static void resumeMusic();
};
