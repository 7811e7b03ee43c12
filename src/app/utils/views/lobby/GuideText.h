#pragma once

#include <string>

class Node;

/// Puts in what the tutorial's mascot says: the text of this key, in a box that grows with it.
Node* addGuideText(Node& parent, const std::string& key);
