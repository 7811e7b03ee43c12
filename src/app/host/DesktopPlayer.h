#pragma once

#include <string>

/// Who plays in this window. On a phone the host app knows that; on a desktop several windows may be open, each with a
/// player of its own, and all share one file of preferences.
class DesktopPlayer {
public:
    /// Returns the name that the login suggests, and reserves it for this window. This is `before` (the last player of
    /// this window), or else the latest player on this device whom no other window has. "" when there is none.
    static std::string suggest(const std::string& before = {});
    static void note(const std::string& name);
};
