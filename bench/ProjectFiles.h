/*
 * Sets the folders for files, relative to the working directory, and throws unless two files that
 * the benchmarks need are there.
 */
#pragma once

#include "engine/io/Files.h"

#include <stdexcept>

inline void findProjectFiles()
{
    Files::setRoots({"res", "build/assets"});
    if (Files::find("config/client.json").empty() || Files::find("common/kit.json").empty())
        throw std::runtime_error(
            "A benchmark finds its files only in the project's folder. Build the client, and start "
            "it there.");
}
