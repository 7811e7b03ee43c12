#pragma once

#include <initializer_list>

class Label;

namespace spy {

/// Gives a text that wraps the first of these sizes in which it is no higher than `height` and breaks no word, or else
/// the last one.
void fitParagraph(Label& label, float height, std::initializer_list<float> sizes);

} // namespace spy
