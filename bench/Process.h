#pragma once

#include "engine/render/Texture.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <malloc.h>
#include <string>
#include <sys/types.h>
#include <unistd.h>

/// Returns a text that says how much memory a process uses, with and without the code of libraries, which other
/// programs share.
inline std::string memoryOf(pid_t process)
{
    auto megabytes = [process](const std::string& field) {
        std::ifstream status("/proc/" + std::to_string(process) + "/status");
        for (std::string line; std::getline(status, line);)
            if (line.compare(0, field.size(), field) == 0)
                return std::to_string(std::atoi(line.c_str() + field.size()) / 1024);
        return std::string("?");
    };
    return megabytes("VmRSS:") + " MB, without the code of libraries " + megabytes("RssAnon:") + " MB";
}

/// `count`: how many matches or minutes have been played.
inline void printMemory(int count)
{
    const auto heap = mallinfo2();
    printf("    %4d: %.2f MB allocated, %zu textures, process %s\n", count,
           double(heap.uordblks + heap.hblkhd) / (1 << 20), Texture::count(), memoryOf(getpid()).c_str());
    fflush(stdout);
}
