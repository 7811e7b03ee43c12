#pragma once

#include <memory>

class Node;

namespace ludo {

/// The page of the store that sells XP boosters.
std::unique_ptr<Node> makeBoosters();

} // namespace ludo
