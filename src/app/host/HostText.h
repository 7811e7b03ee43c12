#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>

/// A title or text that the host app keeps under a number, and what fills its gaps:
/// `HostText("110").insert("115").value(500)`. `HostText()` stands for no text.
class HostText {
public:
    HostText() = default;
    explicit HostText(const std::string& id);

    /// Fills the next gap with another text of the host app.
    HostText& insert(const std::string& id);
    HostText& value(long long value);

    std::string encoded() const { return parts_.empty() ? "" : "[" + parts_ + "]"; }

private:
    HostText& add(const char* kind, const nlohmann::json& value);

    std::string parts_;
};
