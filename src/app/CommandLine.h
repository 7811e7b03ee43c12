#pragma once

#include <optional>

/// The options with which the client was started.
struct CommandLine {
    /// The server to log in to, by its number in the settings.
    int server = 0;
    bool isHostAway = false;
    bool showsLog = false;
    bool reportsFirstPicture = false;

    /// Reads the options. Returns the exit code when the client must not start: after `--help`, or words that it does
    /// not understand, both of which it answers. Else nothing.
    std::optional<int> read(int count, char** words);
};
