#pragma once

#include <cstdint>
#include <string>

/// What the client remembers on this device from one run to the next, by key. A value that was never set, or set as
/// another kind, reads as the caller's `otherwise`. For passwords there is Secrets.
///
/// Changes are in force at once and reach the file together when the next frame begins.
class Preferences {
public:
    static bool flag(const std::string& key, bool otherwise);
    static int64_t number(const std::string& key, int64_t otherwise = 0);
    static std::string text(const std::string& key, const std::string& otherwise = {});

    static void setFlag(const std::string& key, bool value);
    static void setNumber(const std::string& key, int64_t value);
    static void setText(const std::string& key, const std::string& value);
    static void remove(const std::string& key);

    static void save();
    /// Reads what other clients on this device have saved meanwhile.
    static void refresh();
    /// Forgets what was not saved and reads the file again, as a new start does.
    static void load();
};
