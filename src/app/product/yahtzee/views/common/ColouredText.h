#pragma once

#include <string>

class Node;

namespace yahtzee {

/// Shows a text in the label with this name, in the colours that its `Markup` sets.
void showColoured(const Node& view, const std::string& name, const std::string& text);

} // namespace yahtzee
