#pragma once

#include <string>

class GlobalFun {
public:
    /// The sheet to load for a name. The current game may replace a shared sheet by its own. "*" in a name stands for
    /// the folder of the interface language: "spy/spy_language/*/spy_title".
    static std::string sheetFor(const std::string& name);
};
