#pragma once

#include "engine/io/Files.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>
#include <thread>

/// A folder for one test. The client looks there first for each file, and writes there.
class TemporaryFiles {
public:
    TemporaryFiles()
    {
        std::string pattern = (std::filesystem::temp_directory_path() / "client_test_XXXXXX").string();
        folder_ = mkdtemp(pattern.data());
        Files::addRootInFront(folder_);
        Files::setWritableFolder(folder_);
    }
    ~TemporaryFiles()
    {
        Files::setRoots(roots_);
        Files::setWritableFolder(writableFolder_);
        removeFolder();
    }
    TemporaryFiles(const TemporaryFiles&) = delete;
    TemporaryFiles& operator=(const TemporaryFiles&) = delete;

    void write(const std::string& name, const std::string& content) const
    {
        std::filesystem::path path = std::filesystem::path(folder_) / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
    }

private:
    /// Removes the folder. Tries again and again, since something may still be written into it in the background.
    void removeFolder() const
    {
        std::error_code busy;
        for (int attempt = 0; attempt < 100; ++attempt) {
            std::filesystem::remove_all(folder_, busy);
            if (!busy)
                return;
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
    }

    std::vector<std::string> roots_ = Files::roots();
    std::string writableFolder_ = Files::writableFolder();
    std::string folder_;
};
