#pragma once

#include <functional>
#include <string>

/// Loads sheets without keeping the stage waiting while their pictures are read.
class SheetLoader {
public:
    /// Like Pictures::loadSheet, for the sheet's plain name ("a/b"). Calls back on stage in a later frame, also when
    /// the sheet is there already; false when it cannot be loaded.
    static void load(const std::string& sheet, std::function<void(bool loaded)> done = nullptr);
    /// Whether pictures are on their way.
    static bool isReading();
    /// Waits until they have been read, so that they are there in the next frame, however fast the machine is.
    static void finishReading();
};
