#pragma once

#include <string>

/// 64 lower-case hexadecimal digits.
std::string sha256(const std::string& content);
