#pragma once

#include "app/Globals.h"

#include <functional>
#include <string>
#include <vector>

// For cutting and counting UTF-8 texts. No character is split.

size_t endOfCharacter(const std::string& text, size_t start);
/// Cuts a text: keeps the characters that begin before byte `n`, counted from 1. Adds the suffix if anything was cut.
std::string tab_cutText(const std::string& text, int n = 8, const std::string& suffix = "...");
/// The text if it fits, or else as many of its characters as fit with dots after them.
std::string cutToFit(const std::string& text, const std::function<bool(const std::string& shown)>& fits);
/// The number of characters in a text, followed by the suffix, such as "5/100".
std::string tab_cutTextNumNormal(const std::string& text, const std::string& suffix);
int utfstrlen(const std::string& text);
/// Whether a text is empty, or has only blanks.
bool isBlank(const std::string& text);

/// The pieces between the separators, empty ones too.
std::vector<std::string> strSplit(const std::string& text, const std::string& separator);
