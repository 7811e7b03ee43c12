#pragma once

#include <string>

/// An emoji in colour as a PNG, centred in a square. "" when the font has no such picture.
std::string emojiPng(const std::string& emoji);
