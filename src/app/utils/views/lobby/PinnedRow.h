#pragma once

class ListView;
class Node;

/// Keeps the player's own row of a list in sight: `copy` lies over the edge by which the row leaves the list, as soon
/// as a part of it is cut off. Where it stands now is its place at the lower edge.
void pinRow(ListView& list, Node& row, Node& copy);
