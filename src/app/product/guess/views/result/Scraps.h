#pragma once

class Node;

namespace guess {

/// Throws scraps of paper from the middle of `place`. They fall, and go by themselves.
void throwScraps(Node& place);

} // namespace guess
