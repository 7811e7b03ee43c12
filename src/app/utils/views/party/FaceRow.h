#pragma once

#include "engine/ui/ScrollView.h"

#include <memory>

/// The faces of those who look on, side by side in a strip, in Arabic from the right. If they are many, the row
/// scrolls.
class FaceRow : public ScrollView {
public:
    FaceRow() : ScrollView(Direction::Horizontal) { setBar(false); }

    /// Fills the part of the strip after its dividing line `line`, or all of it if that is null.
    void fill(const Node& strip, const Node* line);
    void addFace(std::unique_ptr<Node> face);

private:
    void placeFaces();
};
