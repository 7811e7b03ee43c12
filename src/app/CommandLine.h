#pragma once

#include <optional>

/// What the client has been called with.
struct CommandLine {
    /// By its number in the settings.
    int server = 0;
    bool isHostAway = false;
    bool showsLog = false;
    bool reportsFirstPicture = false;

    /// Answers a call for help, or words that the client does not understand, and gives the exit code. Nothing when it
    /// may start.
    std::optional<int> read(int count, char** words);
};
