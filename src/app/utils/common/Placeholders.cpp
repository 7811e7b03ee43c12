#include "app/utils/common/Placeholders.h"

#include "app/Globals.h"

#include <algorithm>

namespace {

constexpr const char* kOwnWay = "\u2068";

/// Puts the readingMark() before a text that holds a name from ownWay(). Without the mark, the text would read in the
/// direction of its first letter, even if the letter belongs to the name.
std::string asOneReads(const std::string& text)
{
    return text.find(kOwnWay) == std::string::npos ? text : readingMark() + text;
}

} // namespace

std::string fillMarkers(const std::string& text, const std::map<std::string, std::string>& values)
{
    std::string filled;
    size_t from = 0;
    for (size_t at; (at = text.find('@', from)) != std::string::npos;) {
        const size_t end = text.find('@', at + 1);
        const auto value = end == std::string::npos ? values.end() : values.find(text.substr(at + 1, end - at - 1));
        const bool isMarker = value != values.end();
        filled += text.substr(from, at - from) + (isMarker ? value->second : "@");
        from = isMarker ? end + 1 : at + 1;
    }
    return asOneReads(filled + text.substr(from));
}

std::string readingMark()
{
    return LANGUAGE == "ar" ? "\u200f" : "\u200e";
}

std::string ownWay(const std::string& name)
{
    return kOwnWay + name + "\u2069";
}

std::string fillFormat(const std::string& text, const std::string& value)
{
    const size_t at = std::min(text.find("%s"), text.find("%d"));
    return at == std::string::npos ? text : asOneReads(text.substr(0, at) + value + text.substr(at + 2));
}

std::string fillFormat(const std::string& text, long long value)
{
    return fillFormat(text, std::to_string(value));
}
