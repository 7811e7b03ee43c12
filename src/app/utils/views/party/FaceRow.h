#pragma once

#include "engine/ui/ScrollView.h"

#include <memory>

/// Who looks on: faces side by side in a strip, in Arabic from the right. With many of them it scrolls.
class FaceRow : public ScrollView {
public:
    FaceRow() : ScrollView(Direction::Horizontal) { setBar(false); }

    /// Takes the strip from that line on, or all of it.
    void fill(const Node& strip, const Node* line);
    void addFace(std::unique_ptr<Node> face);

private:
    void placeFaces();
};
