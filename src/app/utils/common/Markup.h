#pragma once

#include "engine/base/Color.h"

#include <string>
#include <vector>

/// The notation of coloured texts: "[color=5AB3FF]blue[/color] and plain".
namespace Markup {

struct Run {
    std::string text;
    Color color;
};

/// Splits a text into runs of one colour. A tag's run goes up to the first closing tag of its name, and all that it
/// holds is shown as it is. Brackets that are no such tag, or are never closed, belong to the plain text around them.
std::vector<Run> parseString(const std::string& text, Color plain);

} // namespace Markup
