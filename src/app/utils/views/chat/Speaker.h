#pragma once

#include <string>

class Label;
class Node;

/// Adds a label with the speaker's name and a colon. The colon stands where the text goes on, whatever script the name
/// is written in. A name that is wider than `width` is cut.
Label* addSpeaker(Node& row, const std::string& name, float textSize, float width, const std::string& font = {});
