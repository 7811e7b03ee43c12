#pragma once

#include <optional>

/// Answers a call for help, or words that the client does not understand, and gives the exit code. Nothing when it may
/// start; the log on the screen is then on, if wanted.
std::optional<int> answerCommandLine(int count, char** words);
