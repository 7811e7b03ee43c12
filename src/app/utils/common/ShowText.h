#pragma once

#include "engine/scene/Node.h"

#include <string>

class Label;

/// Sets the text of the label or button with this name, in the font of the language, and smaller where it is wider than
/// there is room for. A view without such a node stays as it is.
void showText(const Node& view, const std::string& name, const std::string& text, float width = 0);
/// Makes the text somewhat smaller where it is wider than its place, and cuts what is still too long.
void showFitting(Label& label, const std::string& text, float width);
