#pragma once

#include <string>

/// A lock that only one program on this device can hold at a time. The system frees it when the program ends, even by a
/// crash.
class FileLock {
public:
    /// Tries to take the lock. The lock is an empty file of this name in the writable folder, which stays there.
    explicit FileLock(const std::string& name);
    ~FileLock();
    FileLock(const FileLock&) = delete;

    /// False when another program holds the lock, or the file can't be opened.
    bool isHeld() const { return isHeld_; }

private:
    int file_;
    bool isHeld_;
};
