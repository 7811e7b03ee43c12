#pragma once

#include <string>

/// Plays sounds, which are named by their files. No call holds up a frame: a thread of its own opens the device, reads
/// and decodes. It does what the calls ask for in their order. Without a file or a device there is silence.
class Audio {
public:
    /// Marks the end of a frame: play() begins the same effect only once in a frame.
    static void endFrame();

    // ---- Effects. Several can sound at the same time.

    /// Plays an effect once or, with `loop`, again and again until it is stopped. If an effect without `loop` is asked
    /// for several times in a frame, it begins once: two at the same moment would only be louder.
    static void play(const std::string& file, bool loop = false);
    static void preload(const std::string& file);
    /// Frees the memory of a sound, and stops it if it plays.
    static void unload(const std::string& file);
    static void stopEffects();
    /// Ends all effects, and frees the memory of their sounds.
    static void releaseEffects();
    /// Pauses the effects until resumeEffects(). Effects that are asked for in the meantime are dropped; only those
    /// with `loop` begin after the pause.
    static void pauseEffects();
    static void resumeEffects();

    // ---- Music. One piece at a time.

    static void playMusic(const std::string& file, bool loop = false);
    static void stopMusic();
    /// Pauses the music until resumeMusic(). A piece that is asked for in the meantime begins after the pause.
    static void pauseMusic();
    static void resumeMusic();
};
