#pragma once

#include <initializer_list>

class Label;

namespace spy {

/// Sets the size of a text that wraps: the first of `sizes` in which the text is no higher than `height` and breaks no
/// word. If none fits, the last one.
void fitParagraph(Label& label, float height, std::initializer_list<float> sizes);

} // namespace spy
