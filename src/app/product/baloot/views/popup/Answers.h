#pragma once

#include <functional>
#include <string>

class Node;

namespace baloot {

/// Shows one of a menu's answers, by its number in the layout.
void showAnswer(const Node& menu, int number, const std::string& text, bool isOffered, std::function<void()> onChosen);

} // namespace baloot
