#include "app/utils/views/lobby/Carousel.h"

#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kHeight = 0.54f; // of the cards, in the view
constexpr float kShrinks = 0.001f, kSmallest = 0.1f;

void place(ScrollView& view, float pitch)
{
    const float width = Stage::get().size().width;
    const std::vector<Node*> cards = view.children();
    view.setInnerSize({pitch * (float(cards.size()) - 1) + width, 0});
    for (size_t i = 0; i < cards.size(); ++i)
        cards[i]->setPosition(width / 2 + pitch * float(i), view.size().height * kHeight);
}

/// Returns the card in the middle.
size_t showDepth(const ScrollView& view, Color aside)
{
    const std::vector<Node*> cards = view.children();
    const float middle = Stage::get().size().width / 2;
    const auto away = [&](const Node* card) { return std::fabs(card->position().x + view.offset().x - middle); };
    const auto nearest =
        std::min_element(cards.begin(), cards.end(), [&](Node* a, Node* b) { return away(a) < away(b); });
    for (Node* card : cards) {
        card->setScale(std::max(kSmallest, 1 - away(card) * kShrinks));
        for (Node* part : card->children())
            part->setColor(card == *nearest ? Color::white() : aside);
    }
    return size_t(nearest - cards.begin());
}

} // namespace

void makeCarousel(ScrollView& view, float pitch, std::function<void(size_t)> onMiddle, Color aside)
{
    for (Node* card : view.children())
        card->setAnchor({0.5f, 0.5f});
    view.onScroll = [&view, aside, onMiddle = std::move(onMiddle)] {
        if (view.childCount())
            notify(onMiddle, showDepth(view, aside));
    };
    const auto refresh = [&view, pitch] {
        place(view, pitch);
        view.onScroll();
    };
    refresh();
    // The cards are moved along with the screen first.
    view.whenScreenChanges([&view, refresh] { Stage::get().later(whileAlive(&view, refresh)); });
}

void turnCarousel(ScrollView& view, size_t card, float seconds)
{
    const size_t last = view.childCount() - 1;
    view.scrollTo({last ? 100 * float(std::min(card, last)) / float(last) : 0, 0}, seconds);
}

void rollCarousel(ScrollView& view, size_t card, float seconds)
{
    view.scrollToRight();
    turnCarousel(view, card, seconds);
}
