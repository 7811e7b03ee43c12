#pragma once

#include "engine/ui/ScrollView.h"

#include <memory>

/// The faces of those who look on, side by side in a strip, in Arabic from the right.
class FaceRow : public ScrollView {
public:
    FaceRow() : ScrollView(Direction::Horizontal) { setBar(false); }

    /// Makes the row fill the strip or, if there is a dividing `line`, the part of the strip after it.
    void fill(const Node& strip, const Node* line);
    void addFace(std::unique_ptr<Node> face);

private:
    void placeFaces();
};
