#pragma once

#include <cstdarg>

/// One line to the log (standard error), with a time stamp. printf style.
void logLine(const char* format, ...) __attribute__((format(printf, 1, 2)));
