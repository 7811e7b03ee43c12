#pragma once

#include <nlohmann/json.hpp>

#include <optional>
#include <string>
#include <string_view>

using json = nlohmann::json;

/// JSON that comes from elsewhere or goes there. Mind that `json{}` is null; an empty record is `json::object()`.
class Json {
public:
    /// Nothing when the text is not JSON, has broken UTF-8 in it or nests deeper than any message of ours.
    static std::optional<json> decode(std::string_view text);
    /// Without blanks. Bytes that are no UTF-8 become "\uFFFD".
    static std::string encode(const json& value);
};
