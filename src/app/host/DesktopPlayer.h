#pragma once

#include <string>

/// Who plays in this window. On a phone the host knows him; on a desktop several windows may be open, each with a
/// player of its own, and all share one file of preferences.
class DesktopPlayer {
public:
    /// Whom the login names: who was here last and plays in no other window, but rather `before`, who has played in
    /// this one. "" when there is nobody.
    static std::string suggest(const std::string& before = {});
    /// He plays here, or has played until now.
    static void note(const std::string& name);
};
