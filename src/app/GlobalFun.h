#pragma once

#include <string>

/// Which sheets of pictures stand for those that views name.
class GlobalFun {
public:
    /// The current game may have a sheet of its own in the place of a shared one. "*" is the folder of the interface
    /// language: "spy/spy_language/*/spy_title".
    static std::string sheetFor(const std::string& name);
};
