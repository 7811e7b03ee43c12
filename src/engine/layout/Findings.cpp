/*
 * Logs each finding by itself, handed over as an argument rather than as the format.
 */
#include "engine/layout/Findings.h"

#include "engine/base/Log.h"

void Findings::log() const
{
    for (const std::string& line : lines)
        logLine("%s", line.c_str());
}
