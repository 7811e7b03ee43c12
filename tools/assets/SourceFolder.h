#pragma once

#include <map>
#include <mutex>
#include <string>

/// The art folder. Every file is read once, however many assets are made from it. Names are relative to the folder.
class SourceFolder {
public:
    explicit SourceFolder(std::string path) : path_(std::move(path)) {}

    const std::string& path() const { return path_; }
    std::string fullName(const std::string& name) const { return path_ + "/" + name; }
    bool exists(const std::string& name) const;
    /// "" when there is no such file.
    const std::string& read(const std::string& name);

private:
    const std::string path_;
    std::mutex mutex_;
    std::map<std::string, std::string> contents_;
};
