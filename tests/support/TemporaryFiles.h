#pragma once

#include "engine/io/Files.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

/// Files of a test's own, which the client finds before all others, and where it writes. They are gone with the test.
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
        std::filesystem::remove_all(folder_);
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
    std::vector<std::string> roots_ = Files::roots();
    std::string writableFolder_ = Files::writableFolder();
    std::string folder_;
};
