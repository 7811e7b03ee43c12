#include "engine/ui/PageView.h"

#include "engine/base/Errors.h"

#include <cmath>

PageView::PageView(Direction direction) : ScrollView(direction)
{
    setBar(false);
}

void PageView::setSize(Size size)
{
    const float shown = place();
    ScrollView::setSize(size);
    setScrolled(vertical() ? Vec2{0, shown * size.height} : Vec2{shown * size.width, 0});
}

int PageView::page() const
{
    return std::clamp(int(std::lround(place())), 0, std::max(int(childCount()) - 1, 0));
}

float PageView::place() const
{
    float length = vertical() ? size().height : size().width;
    return length > 0 ? (vertical() ? scrolled().y : scrolled().x) / length : 0;
}

void PageView::scrollToPage(int index, float seconds)
{
    int last = int(childCount()) - 1;
    float percent = last > 0 ? 100.0f * index / last : 0;
    scrollTo({percent, percent}, seconds);
}

void PageView::rest()
{
    if (int now = page(); now != std::exchange(lastPage_, now))
        notify(onPage, now);
    ScrollView::rest();
}

void PageView::placeChildren()
{
    const std::vector<Node*> pages = children();
    const Size view = size();
    const float count = float(pages.size());
    setInnerSize(vertical() ? Size{0, view.height * count} : Size{view.width * count, 0});
    for (size_t i = 0; i < pages.size(); ++i) {
        Vec2 corner =
            vertical() ? Vec2{0, innerSize().height - view.height * float(i + 1)} : Vec2{view.width * float(i), 0};
        Size box = pages[i]->size();
        Vec2 anchor = pages[i]->anchor();
        pages[i]->setPosition(corner + Vec2{(view.width - box.width) / 2 + anchor.x * box.width,
                                            (view.height - box.height) / 2 + anchor.y * box.height});
    }
    if (pages.empty())
        lastPage_ = 0;
}
