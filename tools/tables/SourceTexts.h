#pragma once

#include <string>
#include <vector>

/// A text key that stands in the sources.
struct SourceText {
    /// "" is whichever game is running.
    std::string game;
    std::string key;
    /// More is added to the key while the client runs: "CHENG_HAO" + level.
    bool beginning;
};

/// The keys that a piece of C++ asks for, as far as they are written out in the call.
std::vector<SourceText> findTexts(const std::string& code);
