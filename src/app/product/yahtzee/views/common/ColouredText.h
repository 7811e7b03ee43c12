#pragma once

#include <string>

class Node;

namespace yahtzee {

/// Shows a text in the label with this name, and what stands in it as `Markup` in its own colours.
void showColoured(const Node& view, const std::string& name, const std::string& text);

} // namespace yahtzee
