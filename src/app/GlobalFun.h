#pragma once

#include <string>
#include <vector>

/// The sprite sheets by key, and the art folder of the game that the host started. A view loads what it shows and
/// releases it when it leaves.
class GlobalFun {
public:
    static constexpr const char* PATH_COMMON = "common";

    /// The art folder of the current game, ending in "/".
    static std::string screenType();

    /// Loads the sheet of a key, from the current game's folder unless one is given. Returns its path.
    static std::string load(const std::string& key, const std::string& folder = {});
    /// Begins to read the sheet beside the program, so that nobody waits for it later.
    static void loadAhead(const std::string& key, const std::string& folder = {});
    /// The same as load, from the folder of the interface language.
    static std::string language_load(const std::string& key, const std::string& folder = {},
                                     const std::string& subfolder = {});
    static std::string release(const std::string& key, const std::string& folder = {});
    static void releaseImage(const std::vector<std::string>& paths);

    static bool isIOS();
};
