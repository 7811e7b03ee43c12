#include "app/utils/common/Markup.h"

#include "app/utils/common/Formats.h"
#include "app/utils/common/TextTools.h"

#include <optional>

namespace {

struct TaggedRun {
    Markup::Run run;
    size_t end; // the position after the closing tag
};

std::optional<TaggedRun> taggedRun(const std::string& text, size_t open, Color plain)
{
    const size_t close = text.find_first_of("[]", open + 1);
    if (close == std::string::npos || text[close] == '[')
        return std::nullopt;
    std::string name;
    Color color = plain;
    for (const std::string& attribute : strSplit(text.substr(open + 1, close - open - 1), " ")) {
        const size_t equals = attribute.find('=');
        if (equals == std::string::npos)
            continue;
        const std::string key = attribute.substr(0, equals);
        if (name.empty())
            name = key;
        if (key == "color")
            color = Color16ToC4b(attribute.substr(equals + 1));
    }
    const std::string closingTag = "[/" + name + "]";
    const size_t end = name.empty() ? std::string::npos : text.find(closingTag, close);
    if (end == std::string::npos)
        return std::nullopt;
    return TaggedRun{{text.substr(close + 1, end - close - 1), color}, end + closingTag.size()};
}

} // namespace

std::vector<Markup::Run> Markup::parseString(const std::string& text, Color plain)
{
    std::vector<Run> runs;
    size_t plainStart = 0;
    auto endPlain = [&](size_t end) {
        if (end > plainStart)
            runs.push_back({text.substr(plainStart, end - plainStart), plain});
    };
    for (size_t open = text.find('['); open != std::string::npos; open = text.find('[', open)) {
        if (auto tagged = taggedRun(text, open, plain)) {
            endPlain(open);
            runs.push_back(tagged->run);
            plainStart = open = tagged->end;
        } else {
            ++open;
        }
    }
    endPlain(text.size());
    return runs;
}
