#pragma once

#include <string>

/// Whether a text is this word and nothing else. Capitals, blanks and signs do not count.
bool isWord(const std::string& text, const std::string& word);
/// Whether a text has the word in it, be it with an article or in the plural. "Category" does not say "cat".
bool isWordIn(const std::string& text, const std::string& word);
