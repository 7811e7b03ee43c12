#pragma once

#include <string>

class Label;
class Node;

/// Adds who says something: a name and a colon. The colon stands where the player reads on, in whatever script the name
/// is written. What there is no room for is cut.
Label* addSpeaker(Node& row, const std::string& name, float textSize, float width, const std::string& font = {});
