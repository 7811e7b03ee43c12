#pragma once

#include <string>
#include <vector>

std::string trim(const std::string& text);
std::vector<std::string> split(const std::string& text, char separator);
/// The line, from 1, in which a place of a text stands.
int lineOf(const std::string& text, size_t place);
/// Without needless zeros: "12.5", "3".
std::string number(double value);
