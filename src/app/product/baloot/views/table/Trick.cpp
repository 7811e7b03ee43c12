#include "app/product/baloot/views/table/Trick.h"

#include "app/utils/common/Effects.h"
#include "app/utils/common/SoundType.h"
#include "engine/base/Random.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <array>

namespace baloot {

namespace {

constexpr float kScale = 0.8f, kDesignWidth = 720;
/// Where the cards of a trick lie, by view seat. In whatever order they are played, no card hides the rank and suit in
/// another card's corner.
constexpr std::array<Vec2, 4> kPlaces{{{9, -108}, {85, -20}, {-9, 76}, {-85, -20}}};
constexpr float kMostTurned = 10;
constexpr std::array<Vec2, 4> kTowardsSeat{{{0, -5}, {5, 0}, {0, 5}, {-5, 0}}};

/// The scale of the trick. On a narrow screen the cards are smaller and closer together, so that they cover no head.
float narrow()
{
    return std::min(Stage::get().size().width / kDesignWidth, 1.0f);
}

Vec2 placeOf(int viewSeat)
{
    return kPlaces[size_t(viewSeat - 1)] * narrow();
}

} // namespace

Trick::Trick(Node& container) : container_(container)
{
    container.whenScreenChanges([&container] {
        for (Node* card : container.children()) {
            const float change = kScale * narrow() / card->scale();
            card->setScale(card->scale() * change);
            card->setPosition(card->position() * change);
        }
    });
}

void Trick::show(int card, int viewSeat)
{
    auto* node = container_.add<CardNode>(card);
    node->setScale(kScale * narrow());
    node->setRotation(Random::real(-kMostTurned, kMostTurned));
    node->setPosition(placeOf(viewSeat));
    node->setTag(viewSeat);
}

void Trick::take(CardNode& card, int viewSeat)
{
    constexpr float kFlight = 0.3f, kRoom = 0.2f;
    card.moveAsItIs(container_, int(container_.childCount()));
    card.setTag(viewSeat);
    card.run(sequence(together(moveTo(kFlight, placeOf(viewSeat)),
                               rotateTo(kFlight, Random::real(-kMostTurned, kMostTurned)),
                               scaleTo(kFlight, kScale * narrow())),
                      call([this] {
                          if (container_.childCount() > 1)
                              for (Node* each : container_.children())
                                  each->run(moveBy(kRoom, kTowardsSeat[size_t(each->tag() - 1)]));
                      })));
}

void Trick::give(const Node& pile)
{
    constexpr float kPause = 0.6f, kBetween = 0.1f, kFlight = 0.2f;
    const Vec2 end = container_.toLocal(pile.toScreen({}));
    const std::vector<Node*> cards = container_.children();
    if (!cards.empty()) // the sound goes with the first card: it has one rustle for each, kBetween apart
        delayCallBack(cards.front(), kPause, [] { SoundType::BALOOT_EFFECT(BalootSound::ChargeCard); });
    float delay = kPause;
    for (Node* card : cards) {
        card->run(sequence(wait(delay), together(moveTo(kFlight, end), scaleTo(kFlight, 0.2f)), removeSelf()));
        delay += kBetween;
    }
}

void Trick::clear()
{
    container_.removeChildren();
}

void Pile::show(int tricks)
{
    constexpr float kFirst = -45, kTurn = 30;
    for (int count = int(node_.childCount()); count > tricks; --count)
        node_.children().back()->remove();
    for (int i = int(node_.childCount()); i < tricks; ++i)
        node_.add<Sprite>("#baloot_g_poker_000.png")->setRotation(kFirst + kTurn * float(i));
}

} // namespace baloot
