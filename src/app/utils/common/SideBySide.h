#pragma once

#include <vector>

class Node;

/// Places nodes side by side, in the order in which one reads, in the middle of their parent.
void placeSideBySide(std::vector<Node*> nodes, float gap);
