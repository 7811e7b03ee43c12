#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

/// A title or text that the host keeps under a number and fills: `HostText("110").insert("115").value(500)`. Without a
/// number there is no text.
class HostText {
public:
    HostText() = default;
    explicit HostText(const std::string& id);

    /// Another text of the host takes the next place in this one.
    HostText& insert(const std::string& id);
    /// A value of ours does.
    HostText& value(long long value);

    /// As the host reads it.
    std::string encoded() const { return parts_.empty() ? "" : "[" + parts_ + "]"; }

private:
    HostText& add(const char* kind, const nlohmann::json& value);

    std::string parts_; // as JSON
};
