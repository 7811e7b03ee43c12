#pragma once

class ListView;
class Node;

/// Keeps the player's own row of a list in sight. As soon as a part of `row` is cut off, `copy` shows at the edge
/// behind which the row disappears. The present position of `copy` is its place at the lower edge.
void pinRow(ListView& list, Node& row, Node& copy);
