#pragma once

#include <stdexcept>
#include <string>

/// A fault in a source that its author can mend. Reads like a compiler's message: "art/common/kit.svg:12: ...".
class Problem : public std::runtime_error {
public:
    Problem(const std::string& file, int line, const std::string& message)
        : std::runtime_error(file + ":" + std::to_string(line) + ": " + message)
    {
    }
};
