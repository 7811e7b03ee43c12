#include "engine/base/Log.h"

#include "engine/base/Clock.h"

#include <cmath>
#include <cstdio>

void logLine(const char* format, ...)
{
    const double now = Clock::wall();
    const tm local = Clock::local(now);
    const int milliseconds = int((now - std::floor(now)) * 1000);

    char text[2048];
    va_list arguments;
    va_start(arguments, format);
    vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    fprintf(stderr, "%02d:%02d:%02d.%03d %s\n", local.tm_hour, local.tm_min, local.tm_sec, milliseconds, text);
}
