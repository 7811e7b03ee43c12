#pragma once

#include "engine/ui/ScrollView.h"

/// A scroll view that places its children itself: one below the other from the top, or side by side from the left. It
/// places them anew when one is added, removed or resized, and sets its own inner size.
class ListView : public ScrollView {
public:
    explicit ListView(Direction direction = Direction::Vertical) : ScrollView(direction) {}

    void insert(std::unique_ptr<Node> item, size_t index);
    /// Sets the space between two items.
    void setMargin(float margin);
    /// Where items lie across the list when they are narrower than it. Start is left, or the top of a horizontal list.
    enum class Gravity { Start, Centre, End };
    void setGravity(Gravity gravity);

protected:
    void placeChildren() override;

private:
    float margin_ = 0;
    Gravity gravity_ = Gravity::Start;
    bool inserting_ = false;
};
