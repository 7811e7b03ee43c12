#pragma once

#include "engine/ui/ScrollView.h"

/// A scroll view whose children are pages, each in the middle of a place as large as the view. Page 0 is on the left or
/// on top.
class PageView : public ScrollView {
public:
    explicit PageView(Direction direction = Direction::Horizontal);
    void setSize(Size size) override;

    int page() const;
    void scrollToPage(int index, float seconds = 0);

    /// Called when the view has come to rest on another page than the last time, also after a jump.
    std::function<void(int page)> onPage;

protected:
    void placeChildren() override;
    Size roomOfChild() const override { return size(); }
    void rest() override;
    float step() const override { return vertical() ? size().height : size().width; }

private:
    /// How far the view is scrolled, in pages.
    float place() const;

    int lastPage_ = 0;
};
