#pragma once

#include <functional>
#include <string>

class Node;

namespace baloot {

/// The node to which the tutorial points.
constexpr int kBidMenuTag = 3008;

/// One of the answers that a menu offers, by its number in the layout. What may not be chosen is dim.
void showAnswer(const Node& menu, int number, const std::string& text, bool isOffered, std::function<void()> onChosen);

} // namespace baloot
