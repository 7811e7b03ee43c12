#pragma once

#include <string>

class ScrollView;

namespace yahtzee {

/// Shows a text in the label with this name, which hangs from the top of the view, and lets it scroll when it is longer
/// than the view.
void showLongText(ScrollView& view, const std::string& name, const std::string& text);

} // namespace yahtzee
