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

/// The bytes of a character, for counting characters. Unlike lengthByFirstByte(), which is for cutting, this also knows
/// the forms of 5 and 6 bytes that old encoders wrote.
size_t lengthForCounting(unsigned char first)
{
    return first >= 252 ? 6 : first >= 248 ? 5 : lengthByFirstByte(first);
}

/// Where the characters that begin before byte `n` end. `n` counts from 1, the result from 0.
size_t cutAt(const std::string& text, int n)
{
    size_t at = 0;
    while (at < text.size() && (long long)at + 1 < n)
        at = endOfCharacter(text, at);
    return at;
}

} // namespace

size_t endOfCharacter(const std::string& text, size_t start)
{
    return std::min(start + lengthByFirstByte(text[start]), text.size());
}

std::string tab_cutText(const std::string& text, int n, const std::string& suffix)
{
    size_t cut = cutAt(text, n);
    return cut == text.size() ? text : text.substr(0, cut) + suffix;
}

std::string cutToFit(const std::string& text, const std::function<bool(const std::string&)>& fits)
{
    if (fits(text))
        return text;
    std::vector<size_t> ends{0};
    while (ends.back() < text.size())
        ends.push_back(endOfCharacter(text, ends.back()));
    const auto cut = [&](size_t end) {
        while (end > 0 && text[end - 1] == ' ')
            --end;
        return text.substr(0, end) + "...";
    };
    const auto tooLong = std::partition_point(ends.begin() + 1, ends.end(), [&](size_t end) { return fits(cut(end)); });
    return cut(tooLong[-1]);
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

bool isBlank(const std::string& text)
{
    return text.find_first_not_of(" \t\r\n") == std::string::npos;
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
