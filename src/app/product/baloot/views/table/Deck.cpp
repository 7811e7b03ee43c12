#include "app/product/baloot/views/table/Deck.h"

#include "app/product/baloot/views/table/CardNode.h"
#include "app/utils/common/KW.h"
#include "engine/scene/Stage.h"

namespace baloot {

void Deck::moveTo(int viewSeat, float seconds)
{
    // Shares of the screen.
    constexpr struct {
        float x, y, rotation;
    } kPlaces[] = {{0.5f, 0.35f, 0}, {0.6f, 0.5f, -90}, {0.5f, 0.65f, 180}, {0.4f, 0.5f, 90}};
    const auto& place = kPlaces[viewSeat - 1];
    const Size screen = Stage::get().size();
    const Vec2 position = node_.parent()->toLocal({place.x * screen.width, place.y * screen.height});
    node_.setVisible(true);
    node_.stopActions();
    node_.run(together(::moveTo(seconds, position), rotateTo(seconds, place.rotation)));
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
