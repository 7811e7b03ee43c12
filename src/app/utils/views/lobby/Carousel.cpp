#include "app/utils/views/lobby/Carousel.h"

#include "app/utils/event/GameEvent.h"
#include "engine/base/Errors.h"
#include "engine/layout/LayoutFile.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <memory>

namespace {

constexpr float kHeight = 0.54f; // where the middle of the cards is, as a share of the view's height
constexpr float kShrinks = 0.001f, kSmallest = 0.1f;
constexpr float kSettled = 1;

/// The card in the middle, and the width of the window for which the cards were placed. When the window changes, the
/// same card stays in the middle.
struct Front {
    size_t card = 0;
    float width = 0;
};

void place(ScrollView& view, float pitch)
{
    const float width = Stage::get().size().width;
    const std::vector<Node*> cards = view.children();
    view.setInnerSize({pitch * (float(cards.size()) - 1) + width, 0});
    for (size_t i = 0; i < cards.size(); ++i) {
        const size_t fromLeft = LayoutFile::isFromRight() ? cards.size() - 1 - i : i;
        cards[i]->setPosition(width / 2 + pitch * float(fromLeft), view.size().height * kHeight);
    }
}

float fromMiddle(const ScrollView& view, const Node& card)
{
    return std::fabs(card.position().x + view.offset().x - Stage::get().size().width / 2);
}

size_t nearestCard(const ScrollView& view)
{
    const std::vector<Node*> cards = view.children();
    const auto isNearer = [&](const Node* a, const Node* b) { return fromMiddle(view, *a) < fromMiddle(view, *b); };
    return size_t(std::min_element(cards.begin(), cards.end(), isNearer) - cards.begin());
}

size_t showDepth(const ScrollView& view, Color aside)
{
    const std::vector<Node*> cards = view.children();
    const size_t nearest = nearestCard(view);
    for (Node* card : cards) {
        card->setScale(std::max(kSmallest, 1 - fromMiddle(view, *card) * kShrinks));
        const Color tint = card == cards[nearest] ? Color::white() : aside;
        card->setColor(tint);
        for (Node* part : card->children())
            part->setColor(tint);
    }
    return nearest;
}

void settle(ScrollView& view)
{
    if (!view.childCount())
        return;
    const size_t card = nearestCard(view);
    if (fromMiddle(view, *view.children()[card]) > kSettled)
        turnCarousel(view, card);
}

} // namespace

void makeCarousel(ScrollView& view, float pitch, std::function<void(size_t)> onMiddle, Color aside)
{
    for (Node* card : view.children())
        card->setAnchor({0.5f, 0.5f});
    const auto front = std::make_shared<Front>();
    view.onScroll = [&view, aside, front, onMiddle = std::move(onMiddle)] {
        if (!view.childCount())
            return;
        const size_t card = showDepth(view, aside);
        if (front->width == Stage::get().size().width)
            front->card = card;
        notify(onMiddle, card);
    };
    view.onRest = [&view] { settle(view); };
    view.setStep(pitch);
    const auto fit = [&view, pitch, front] {
        if (!view.childCount())
            return;
        const size_t card = front->card;
        place(view, pitch);
        front->width = Stage::get().size().width;
        if (!view.isMoving())
            turnCarousel(view, card, 0);
        view.onScroll();
    };
    view.fitToScreen(fit);
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, view, [fit](const Event&) { fit(); });
}

void turnCarousel(ScrollView& view, size_t card, float seconds)
{
    const std::vector<Node*> cards = view.children();
    const float first = cards.front()->position().x, last = cards.back()->position().x;
    const float way = cards[std::min(card, cards.size() - 1)]->position().x - std::min(first, last);
    view.scrollTo({first == last ? 0 : 100 * way / std::fabs(last - first), 0}, seconds);
}

void rollCarousel(ScrollView& view, size_t card, float seconds)
{
    if (!view.childCount())
        return;
    turnCarousel(view, view.childCount() - 1, 0);
    turnCarousel(view, card, seconds);
    Node* guard = view.parent()->add(std::make_unique<Node>(), view.z());
    TouchListener touch;
    touch.began = [&view, card, guard](const Touch& finger) {
        constexpr float kStands = 20; // a card that is so near its place seems to rest
        if (!view.covers(finger.position))
            return false;
        const bool passesBy = view.isMoving() && fromMiddle(view, *view.children()[card]) > kStands;
        if (passesBy)
            turnCarousel(view, card);
        else
            guard->remove();
        return passesBy;
    };
    touch.ended = touch.cancelled = [guard](const Touch&) { guard->remove(); };
    guard->listenTouch(std::move(touch));
    guard->run(sequence(wait(seconds), removeSelf()));
}
