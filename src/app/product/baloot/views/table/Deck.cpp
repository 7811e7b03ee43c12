#include "app/product/baloot/views/table/Deck.h"

#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/KW.h"
#include "engine/scene/Stage.h"

namespace baloot {

Deck::Deck(Node& node) : node_(node)
{
    node.setVisible(false);
    node.whenScreenChanges([this] {
        if (node_.visible())
            moveTo(viewSeat_, 0);
    });
}

void Deck::moveTo(int viewSeat, float seconds)
{
    constexpr float kRotations[] = {0, -90, 180, 90};
    viewSeat_ = viewSeat;
    node_.setVisible(true);
    node_.stopActions();
    node_.run(together(::moveTo(seconds, place()), rotateTo(seconds, kRotations[viewSeat - 1])));
}

Vec2 Deck::place() const
{
    constexpr Vec2 kShares[] = {{0.5f, 0.35f}, {0.6f, 0.5f}, {0.5f, 0.65f}, {0.4f, 0.5f}};
    const Vec2 share = kShares[viewSeat_ - 1];
    const Size screen = Stage::get().size();
    return node_.parent()->toLocal({share.x * screen.width, share.y * screen.height});
}

void Deck::hide()
{
    node_.setVisible(false);
    showOpenCard(0);
}

void Deck::showOpenCard(int card)
{
    KW::remove(open_);
    if (card)
        open_ = node_.add<CardNode>(card);
}

} // namespace baloot
