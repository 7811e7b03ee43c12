#pragma once

#include "app/Globals.h"

#include <functional>
#include <string>
#include <vector>

// Cutting and counting of UTF-8 texts. Any bytes are taken: a character is as long as its first byte says, or what is
// left of the text, and is never split.

/// Keeps the characters that begin before byte `n` (the first is byte 1). The suffix tells that something was cut.
std::string tab_cutText(const std::string& text, int n = 8, const std::string& suffix = "...");
/// All of the text if it fits, or as many characters as do with dots behind them.
std::string cutToFit(const std::string& text, const std::function<bool(const std::string& shown)>& fits);
/// How many bytes those characters take, 100 at most, before the suffix.
std::string tab_cutTextNum(const std::string& text, int n, const std::string& suffix = "...");
/// The number of characters before the suffix: "5/100".
std::string tab_cutTextNumNormal(const std::string& text, const std::string& suffix);
int utfstrlen(const std::string& text);
/// Shortens a name to a width that Latin and Chinese names share: `n` + 3 wide characters, or some more narrow ones.
std::string reduceName(const std::string& name, int n = NAME_SHOW_LENGTH);
/// Whether the characters up to byte `n` - 1 are all of one or two bytes.
bool check_en_text(const std::string& text, int n);

/// Characters in a row that take the same number of bytes.
struct CharacterRun {
    enum { Text = 1, Emoji = 2 };

    int etype = Text;
    std::string str;
    std::vector<std::string> data; // the characters
};
struct EmojiSplit {
    std::vector<CharacterRun> runs;
    bool hasEmoji = false;
};
/// Sets emoji (characters of four bytes) apart from the rest.
EmojiSplit textSplitEmoji(const std::string& text);

/// The pieces between the separators, empty ones too.
std::vector<std::string> strSplit(const std::string& text, const std::string& separator);
