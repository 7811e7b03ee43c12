#pragma once

#include <functional>
#include <string>

class Node;

namespace baloot {

/// One of the answers that a menu offers, by its number in the layout. What may not be chosen is dim.
void showAnswer(const Node& menu, int number, const std::string& text, bool isOffered, std::function<void()> onChosen);

} // namespace baloot
