#include "engine/io/Json.h"

namespace {

/// Whether the values of a text nest too deeply. Copying and encoding a value recurse into each level, so a hostile
/// text could exhaust the stack.
bool nestsTooDeep(std::string_view text)
{
    constexpr int kDeepest = 200;
    int depth = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size() && depth <= kDeepest; ++i) {
        const char c = text[i];
        if (c == '\\')
            ++i;
        else if (c == '"')
            quoted = !quoted;
        else if (!quoted)
            depth += (c == '[' || c == '{') - (c == ']' || c == '}');
    }
    return depth > kDeepest;
}

} // namespace

std::optional<json> Json::decode(std::string_view text)
{
    if (nestsTooDeep(text))
        return std::nullopt;
    json value = json::parse(text.begin(), text.end(), nullptr, false);
    if (value.is_discarded())
        return std::nullopt;
    return value;
}

std::string Json::encode(const json& value)
{
    return value.dump(-1, ' ', false, json::error_handler_t::replace);
}
