#include "app/utils/common/TextTools.h"

#include <algorithm>

namespace {

size_t lengthByFirstByte(unsigned char first)
{
    if (first >= 192 && first < 224)
        return 2;
    if (first >= 224 && first < 240)
        return 3;
    return first >= 240 && first < 248 ? 4 : 1;
}

/// The same for counting, which also knows the long forms of old encoders.
size_t lengthForCounting(unsigned char first)
{
    return first >= 252 ? 6 : first >= 248 ? 5 : lengthByFirstByte(first);
}

/// Where the character that begins at `start` ends.
size_t endOfCharacter(const std::string& text, size_t start)
{
    return std::min(start + lengthByFirstByte(text[start]), text.size());
}

/// Where the first character begins that does not begin before byte `n`, counted from 1.
size_t cutAt(const std::string& text, int n)
{
    size_t at = 0;
    while (at < text.size() && (long long)at + 1 < n)
        at = endOfCharacter(text, at);
    return at;
}

/// The first `n` characters, with "..." when there are that many or more.
std::string reduceText(const std::string& text, size_t n)
{
    size_t at = 0, taken = 0;
    for (; at < text.size() && taken < n; ++taken)
        at = endOfCharacter(text, at);
    return text.substr(0, at) + (taken == n ? "..." : "");
}

} // namespace

std::string tab_cutText(const std::string& text, int n, const std::string& suffix)
{
    size_t cut = cutAt(text, n);
    return cut == text.size() ? text : text.substr(0, cut) + suffix;
}

std::string cutToFit(const std::string& text, const std::function<bool(const std::string&)>& fits)
{
    if (fits(text))
        return text;
    std::vector<size_t> ends{0}; // of the characters
    while (ends.back() < text.size())
        ends.push_back(endOfCharacter(text, ends.back()));
    const auto cut = [&](size_t end) { return text.substr(0, end) + "..."; };
    const auto tooLong = std::partition_point(ends.begin() + 1, ends.end(), [&](size_t end) { return fits(cut(end)); });
    return cut(tooLong[-1]);
}

std::string tab_cutTextNum(const std::string& text, int n, const std::string& suffix)
{
    return std::to_string(std::min<size_t>(cutAt(text, n), 100)) + suffix;
}

std::string tab_cutTextNumNormal(const std::string& text, const std::string& suffix)
{
    return std::to_string(utfstrlen(text)) + suffix;
}

int utfstrlen(const std::string& text)
{
    int count = 0;
    for (size_t at = 0; at < text.size(); at += lengthForCounting(text[at]))
        ++count;
    return count;
}

std::string reduceName(const std::string& name, int n)
{
    const size_t wideOnes = size_t(std::max(n + 3, 0));
    size_t budget = wideOnes * 6 / 5;
    bool wide = false;
    for (size_t at = 0; at < name.size(); at = endOfCharacter(name, at)) {
        size_t length = endOfCharacter(name, at) - at;
        budget += length - 1;
        wide = wide || length == 3;
        if (budget < at + 1)
            break;
    }
    return reduceText(name, wide ? wideOnes : budget);
}

bool check_en_text(const std::string& text, int n)
{
    for (size_t at = 0; at < text.size();) {
        size_t end = endOfCharacter(text, at);
        if (end - at > 2)
            return false;
        if ((long long)end + 1 >= n)
            break;
        at = end;
    }
    return true;
}

EmojiSplit textSplitEmoji(const std::string& text)
{
    EmojiSplit result;
    size_t lengthBefore = 0;
    for (size_t at = 0; at < text.size();) {
        const size_t length = lengthByFirstByte(text[at]);
        if (length != lengthBefore)
            result.runs.push_back({length == 4 ? CharacterRun::Emoji : CharacterRun::Text, "", {}});
        const std::string character = text.substr(at, length);
        result.runs.back().str += character;
        result.runs.back().data.push_back(character);
        result.hasEmoji = result.hasEmoji || length == 4;
        lengthBefore = length;
        at += length;
    }
    return result;
}

std::vector<std::string> strSplit(const std::string& text, const std::string& separator)
{
    std::vector<std::string> pieces;
    size_t start = 0;
    for (size_t end; !separator.empty() && (end = text.find(separator, start)) != std::string::npos;) {
        pieces.push_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    pieces.push_back(text.substr(start));
    return pieces;
}
