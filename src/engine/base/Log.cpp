#include "engine/base/Log.h"

#include <chrono>
#include <cstdio>
#include <ctime>

void logLine(const char* format, ...)
{
    using namespace std::chrono;
    auto now = system_clock::now();
    time_t seconds = system_clock::to_time_t(now);
    int milliseconds = int(duration_cast<std::chrono::milliseconds>(now.time_since_epoch()).count() % 1000);
    tm local{};
    localtime_r(&seconds, &local);

    char text[2048];
    va_list arguments;
    va_start(arguments, format);
    vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    fprintf(stderr, "%02d:%02d:%02d.%03d %s\n", local.tm_hour, local.tm_min, local.tm_sec, milliseconds, text);
}
