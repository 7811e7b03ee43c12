#pragma once

#include <cstdarg>

/// Writes one line to the log (standard error), with the time of day before it. Takes what printf() takes.
void logLine(const char* format, ...) __attribute__((format(printf, 1, 2)));
