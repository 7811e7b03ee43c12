#pragma once

#include <nlohmann/json.hpp>
#include <string>

/// A title or text that the host keeps under a number and fills: `HostText("110").insert("115").value(500)`. Without a
/// number there is no text.
class HostText {
public:
    HostText() = default;
    explicit HostText(const std::string& id) { add("0", id); }

    /// Another text of the host takes the next place in this one.
    HostText& insert(const std::string& id) { return add("1", id); }
    /// A value of ours does.
    HostText& value(const nlohmann::json& value) { return add("2", value); }

    /// As the host reads it.
    std::string encoded() const { return parts_.empty() ? "" : parts_.dump(); }

private:
    HostText& add(const char* kind, const nlohmann::json& value)
    {
        parts_.push_back({{kind, value}});
        return *this;
    }

    nlohmann::json parts_ = nlohmann::json::array();
};
