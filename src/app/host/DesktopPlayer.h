#pragma once

#include <string>

/// Who plays in this window. On a phone the host app knows that; on a desktop several windows may be open, each with a
/// player of its own, and all share one file of preferences.
class DesktopPlayer {
public:
    /// The name that the login suggests: `before`, who has played in this window, or else who was here last and plays
    /// in no other window. "" when there is nobody.
    static std::string suggest(const std::string& before = {});
    /// Keeps the name of who plays in this window, for suggest() and other windows.
    static void note(const std::string& name);
};
