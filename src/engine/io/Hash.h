#pragma once

#include <string>

/// The hash of `content`, as 64 lower-case hexadecimal digits.
std::string sha256(const std::string& content);
