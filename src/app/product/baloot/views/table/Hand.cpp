#include "app/product/baloot/views/table/Hand.h"

#include "app/product/baloot/views/table/Fan.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/SoundType.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace baloot {

namespace {

constexpr float kOwnScale = 1.2f;
constexpr float kRaised = 20;
constexpr float kBetweenCards = 0.1f, kFlight = 0.35f, kSlide = 0.15f;
/// How far the last card of the widest fan is from the fan's middle, and how far it has to stay from the screen's edge.
constexpr float kFan = 276, kLastCard = 90;

} // namespace

Hand::Hand(Node& container, bool isOwn) : container_(container), isOwn_(isOwn)
{
    container.whenScreenChanges([this] {
        for (size_t i = 0; i < cards_.size(); ++i)
            place(i, false);
    });
}

CardNode& Hand::addCard(int card)
{
    auto* node = container_.add<CardNode>(card);
    node->setScale(isOwn_ ? kOwnScale : 1);
    if (isOwn_) {
        node->setLit(false, isInPlay_);
        addClickEventListener(
            node, [this, node] { touch(*node); }, "", 1);
    }
    return *node;
}

std::vector<CardNode*> Hand::arrange(const Cards& cards)
{
    std::vector<Ref<CardNode>> before = std::exchange(cards_, {});
    std::vector<CardNode*> added;
    for (int card : cards) {
        const auto known = std::find_if(before.begin(), before.end(),
                                        [=](const Ref<CardNode>& node) { return node && node->card() == card; });
        if (known == before.end()) {
            added.push_back(&addCard(card));
            cards_.push_back(added.back());
        } else {
            cards_.push_back(*known);
            before.erase(known);
        }
    }
    for (const Ref<CardNode>& node : before)
        if (node)
            node->remove();
    return added;
}

void Hand::place(size_t index, bool slides)
{
    CardNode& card = *cards_[index];
    FanPlace fan = isOwn_ ? ownFan(int(cards_.size()), int(index)) : otherFan(int(cards_.size()), int(index));
    if (isOwn_)
        fan.position.x *= std::min((Stage::get().size().width / 2 - kLastCard) / kFan, 1.0f);
    if (isRaised(card))
        fan.position.y += kRaised;
    card.setZ(int(index));
    card.stopActions();
    card.setVisible(true); // a card that has not left the deck yet is hidden
    if (slides) {
        card.run(together(moveTo(kSlide, fan.position), rotateTo(kSlide, fan.rotation)));
    } else {
        card.setPosition(fan.position);
        card.setRotation(fan.rotation);
    }
}

void Hand::show(const Cards& cards)
{
    arrange(cards);
    for (size_t i = 0; i < cards_.size(); ++i)
        place(i, false);
}

Hand::Times Hand::deal(const Cards& cards, const Node& deck)
{
    const std::vector<CardNode*> added = arrange(cards);
    const Vec2 start = container_.toLocal(deck.toScreen({}));
    float delay = 0;
    for (size_t i = 0; i < cards_.size(); ++i) {
        CardNode& card = *cards_[i];
        if (std::find(added.begin(), added.end(), &card) == added.end()) {
            place(i, true);
            continue;
        }
        place(i, false);
        delay += kBetweenCards;
        const Vec2 end = card.position();
        const float turned = card.rotation();
        card.setPosition(start);
        card.setRotation(std::remainder(deck.rotation() - container_.rotation(), 360.0f));
        card.setVisible(false);
        card.run(sequence(wait(delay), ::show(),
                          together(ease(Ease::BackOut, moveTo(kFlight, end)), rotateTo(kFlight, turned))));
    }
    return {delay, delay + kFlight};
}

CardNode& Hand::giveAway(int card)
{
    const int known = isOwn_ ? card : 0;
    const auto found = std::find_if(cards_.begin(), cards_.end(),
                                    [=](const Ref<CardNode>& node) { return node && node->card() == known; });
    CardNode& node = found == cards_.end() ? addCard(card) : **found;
    if (found != cards_.end())
        cards_.erase(found);
    if (isRaised(node))
        raised_ = nullptr; // the next tap must not lower this card, which now lies on the table
    node.stopActions();
    node.setVisible(true);
    node.turnTo(card);
    node.setLit(true);
    node.isClickable = false;
    for (size_t i = 0; i < cards_.size(); ++i)
        place(i, true);
    return node;
}

void Hand::light(const Cards& cards)
{
    for (const Ref<CardNode>& node : cards_)
        node->setLit(holds(cards, node->card()), isInPlay_);
    if (raised_ && !raised_->isLit())
        lower();
}

void Hand::setInPlay(bool inPlay)
{
    if (std::exchange(isInPlay_, inPlay) != inPlay)
        darken();
}

void Hand::lower()
{
    if (raised_)
        raised_->run(moveBy(kSlide, {0, -kRaised}));
    raised_ = nullptr;
}

void Hand::touch(CardNode& card)
{
    if (!card.isLit())
        return notify(onRefused, card.card());
    SoundType::BALOOT_EFFECT(BalootSound::Click);
    if (isRaised(card)) {
        for (const Ref<CardNode>& each : cards_)
            each->setLit(false, isInPlay_ && !isRaised(*each));
        return notify(onPlayed, card.card());
    }
    lower();
    raised_ = &card;
    card.run(moveBy(kSlide, {0, kRaised}));
}

} // namespace baloot
