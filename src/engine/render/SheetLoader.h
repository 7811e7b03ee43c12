#pragma once

#include "engine/render/Texture.h"

#include <functional>
#include <string>

/// Reads pictures on other threads, so that the stage goes on meanwhile. Their pixels arrive between two frames, a
/// little at a time.
class SheetLoader {
public:
    enum class Pace {
        Beside, // as soon as the machine can
        AtOnce, // whoever asks waits: for tools and tests that look at a view right after it has opened
        Told,   // only within finishReading(): then nothing depends on how fast the machine is
    };
    static inline Pace pace = Pace::Beside;

    /// Reads a file for a texture that is awaited. What is only read ahead comes after all that is to be shown.
    static void read(const std::string& file, const TexturePtr& texture, bool isAhead);
    /// Puts a texture before those that are only read ahead, since it is to be shown now.
    static void hurry(const Texture& texture);
    /// Whether a picture that is to be shown is still being read.
    static bool isAwaited();
    /// Whether any picture is being read, even ahead.
    static bool isReading();

    /// Gives textures what has been read for them: as much as a frame has time for. True when something arrives that
    /// is to be shown.
    static bool takeOver();
    /// Waits until all has been read, and takes it over.
    static void finishReading();

    /// Loads a sheet by its plain name ("a/b"). Calls back in a later frame, once the sheet's pixels are there, too.
    /// `loaded` is false when the sheet cannot be used.
    static void load(const std::string& sheet, std::function<void(bool loaded)> done = nullptr);
};
