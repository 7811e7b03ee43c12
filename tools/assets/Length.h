#pragma once

#include <optional>
#include <string>

/// A length as SVG and CSS write it: "12", "12px", "50%" of the given whole, or a sum such as "100% - 14px". Nothing
/// when the text is none of these.
std::optional<double> lengthOf(const std::string& text, double whole);
