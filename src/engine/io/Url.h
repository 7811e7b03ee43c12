#pragma once

#include <string>
#include <string_view>

/// Texts within web addresses and forms: a blank becomes "+", and other bytes that have a meaning there "%" and two
/// hexadecimal digits.
class Url {
public:
    static std::string encode(std::string_view text);
    /// A "%" without two digits behind it stays as it is.
    static std::string decode(std::string_view text);
};
