#pragma once

#include "engine/scene/Node.h"

#include <string>

class Label;

/// Sets the text of the label or button with this name, in the font of the language. A text that is wider than `width`
/// gets smaller; 0 is no limit. Does nothing if the view has no such node.
void showText(const Node& view, const std::string& name, const std::string& text, float width = 0);
/// Sets the text of a label. If it is wider than `width`, makes it somewhat smaller, and cuts off what is still too
/// long.
void showFitting(Label& label, const std::string& text, float width);
