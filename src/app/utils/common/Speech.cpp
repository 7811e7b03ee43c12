#include "app/utils/common/Speech.h"

#include <algorithm>
#include <cctype>
#include <string_view>

namespace {

/// How characters are read when texts are compared: punctuation as blanks, Arabic letters in the simpler form that many
/// people type, and vowel marks not at all. Some sounds of other languages have no Arabic letter: each country writes
/// these words in its own way.
struct Spelling {
    std::string_view written, read;
};
constexpr Spelling kSpellings[] = {
    {"،", " "},         {"؛", " "},       {"؟", " "},       {"ة", "ه"},        {"أ", "ا"},      {"إ", "ا"},
    {"آ", "ا"},         {"ى", "ي"},       {"ـ", ""},        {"\u064b", ""},    {"\u064c", ""},  {"\u064d", ""},
    {"\u064e", ""},     {"\u064f", ""},   {"\u0650", ""},   {"\u0651", ""},    {"\u0652", ""},  {"غيتار", "جيتار"},
    {"قيتار", "جيتار"}, {"برغر", "برجر"}, {"برقر", "برجر"}, {"بتزا", "بيتزا"}, {"كنقر", "كنغر"}};
/// Articles before a word, and endings after it, with which it still counts as the same word.
constexpr const char* kBefore[] = {"", "ال", "وال", "بال", "لل"};
constexpr const char* kBehind[] = {"", "s", "es", "nya"};

/// The text in small letters, with one blank around each word: " ice cream ".
std::string plain(std::string text)
{
    for (const auto& [written, read] : kSpellings)
        for (size_t at; (at = text.find(written)) != std::string::npos;)
            text.replace(at, written.size(), read);
    std::string words = " ";
    for (const unsigned char c : text + " ")
        if (c >= 0x80 || std::isalnum(c))
            words += char(std::tolower(c));
        else if (words.back() != ' ')
            words += ' ';
    return words;
}

/// The text without blanks, since not everybody writes "ice cream" in two words.
std::string joined(std::string text)
{
    text = plain(std::move(text));
    text.erase(std::remove(text.begin(), text.end(), ' '), text.end());
    return text;
}

bool isChinese(const std::string& word)
{
    constexpr unsigned char kThreeBytes = 0xe0;
    return !word.empty() && static_cast<unsigned char>(word[0]) >= kThreeBytes;
}

} // namespace

bool isWord(const std::string& text, const std::string& word)
{
    return joined(text) == joined(word);
}

bool isWordIn(const std::string& text, const std::string& word)
{
    if (isChinese(word))
        return text.find(word) != std::string::npos;
    const std::string said = plain(text), bounded = plain(word);
    if (bounded == " ")
        return false;
    if (isWord(text, word))
        return true;
    const std::string own = bounded.substr(1, bounded.size() - 2);
    for (const char* before : kBefore)
        for (const char* behind : kBehind)
            if (said.find(" " + (before + own + behind) + " ") != std::string::npos)
                return true;
    return false;
}
