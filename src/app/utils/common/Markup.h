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

/// Splits a text into runs of one colour. Tags within a run are shown as text, and so are brackets that are no tag or
/// are never closed.
std::vector<Run> parseString(const std::string& text, Color plain);

} // namespace Markup
