#pragma once

#include <string>

/// Finds the sheets of pictures that views name.
class GlobalFun {
public:
    /// The sheet to load for a name. The current game may replace a shared sheet by its own. "*" is the folder of the
    /// interface language: "spy/spy_language/*/spy_title".
    static std::string sheetFor(const std::string& name);
};
