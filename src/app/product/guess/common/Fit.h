#pragma once

class Label;

namespace guess {

struct TextSizes {
    float full;
    float inTwoLines;
};

/// Fits a text into a width, as large as possible. Before it gets too small to read, it takes two lines.
void fitInTwoLines(Label& label, float width, TextSizes sizes);

} // namespace guess
