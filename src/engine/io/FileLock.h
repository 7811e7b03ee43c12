#pragma once

#include <string>

/// What only one program on this device may have at a time. The system takes it back when the program ends, however
/// that comes about.
class FileLock {
public:
    /// `name` is that of an empty file in the writable folder, which stays there.
    explicit FileLock(const std::string& name);
    ~FileLock();
    FileLock(const FileLock&) = delete;

    /// False when another one has it.
    bool isHeld() const { return isHeld_; }

private:
    int file_;
    bool isHeld_;
};
