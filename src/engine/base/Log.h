#pragma once

#include <cstdarg>

/// Writes one line to the log (standard error), with the time of day before it.
void logLine(const char* format, ...) __attribute__((format(printf, 1, 2)));
