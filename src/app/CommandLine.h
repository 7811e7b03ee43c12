#pragma once

#include <optional>

struct CommandLine {
    /// The server to log in to, by its number in the settings.
    int server = 0;
    bool isHostAway = false;
    bool showsLog = false;
    bool reportsFirstPicture = false;

    /// Reads the options. After `--help` or a mistake, prints the help and returns the exit code: the client must not
    /// start.
    std::optional<int> read(int count, char** words);
};
