#pragma once

#include <nlohmann/json.hpp>

#include <optional>
#include <string>
#include <string_view>

using json = nlohmann::json;

/// JSON texts, read and written. Mind that `json{}` is null; an empty record is `json::object()`.
class Json {
public:
    /// Reads a text. Returns nothing when it is not JSON, has broken UTF-8 in it or nests deeper than any message of
    /// ours.
    static std::optional<json> decode(std::string_view text);
    /// Writes the value on one line, without spaces between its parts. Bytes that are no UTF-8 become U+FFFD.
    static std::string encode(const json& value);
};
