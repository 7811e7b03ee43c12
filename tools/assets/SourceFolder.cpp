/*
 * Reads files on demand and keeps their content, under a lock for several threads.
 */
#include "SourceFolder.h"

#include <filesystem>
#include <fstream>
#include <iterator>

bool SourceFolder::exists(const std::string& name) const
{
    return std::filesystem::is_regular_file(fullName(name));
}

const std::string& SourceFolder::read(const std::string& name)
{
    std::lock_guard<std::mutex> lock(mutex_);
    auto [entry, isNew] = contents_.try_emplace(name);
    if (isNew) {
        std::ifstream file(fullName(name), std::ios::binary);
        entry->second.assign(std::istreambuf_iterator<char>(file), {});
    }
    // Stays valid without the lock, as a map never moves its elements.
    return entry->second;
}
