#pragma once

class Label;

namespace guess {

struct TextSizes {
    float full;
    float inTwoLines;
};

/// Shows a text as large as there is room for, and in two lines before it gets too small to read.
void fitInTwoLines(Label& label, float width, TextSizes sizes);

} // namespace guess
