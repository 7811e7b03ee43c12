#pragma once

#include <string>
#include <string_view>

/// Encodes and decodes texts in web addresses and forms. A space becomes "+".
class Url {
public:
    static std::string encode(std::string_view text);
    /// Encodes the path to a file: its slashes stay, and a space becomes "%20".
    static std::string encodePath(std::string_view path);
    static std::string decode(std::string_view text);
};
