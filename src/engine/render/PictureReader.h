#pragma once

#include "engine/render/Texture.h"

#include <string>

/// Reads pictures on other threads, so that the stage goes on meanwhile. Their pixels arrive in later frames, a little
/// at a time.
class PictureReader {
public:
    enum class Pace {
        Beside, // pictures arrive while the stage goes on, as fast as the machine can read them
        AtOnce, // read() waits for the picture: for tools and tests that look at a view right after it has opened
        Told,   // pictures arrive only within finishReading(): then nothing depends on how fast the machine is
    };
    static inline Pace pace = Pace::Beside;

    /// Reads a file for a texture that waits for its pixels. Files that are only read ahead come after all those that
    /// are to be shown.
    static void read(const std::string& file, const TexturePtr& texture, bool isAhead);
    /// Moves a texture's file before those that are only read ahead.
    static void hurry(const Texture& texture);
    /// Whether a picture that is to be shown is still being read.
    static bool isAwaited();
    static bool isReading();

    /// Gives textures the pixels that have been read: as many as a frame has time for. Returns true when one of these
    /// textures is to be shown.
    static bool takeOver();
    /// Waits until all files have been read, and gives the textures their pixels.
    static void finishReading();
};
