#pragma once

#include <vector>

class Node;

/// Places nodes side by side in the middle of their parent, in the reading direction of the interface language.
void placeSideBySide(std::vector<Node*> nodes, float gap);
