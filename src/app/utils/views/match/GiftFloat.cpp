#include "app/utils/views/match/GiftFloat.h"

#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace {

constexpr float kHeight = 40;
constexpr float kAir = 30;
constexpr float kFromEdge = 5;
constexpr Color kPink{255, 88, 202};

} // namespace

void GiftFloat::onEnter()
{
    Sheets::use(*this, "common/com_chat");
    auto* plate = add<NineSlice>("#com_gift_plate.png");
    auto* flower = plate->add<Sprite>("#com_gift_charm.png");
    auto* count = plate->add<Label>("x " + std::to_string(flowers_), 30);
    count->setColor(kPink);
    const float width = flower->size().width + kAir + count->size().width;
    plate->setSize({width, kHeight});
    plate->setAnchor({0.5f, 0});
    flower->setPosition(kAir / 3 + flower->size().width / 2, kHeight / 2);
    count->setPosition(width - kAir / 3 - count->size().width / 2, kHeight / 2);

    const float left = toScreen({-width / 2, 0}).x;
    const float right = toScreen({width / 2, 0}).x - Stage::get().size().width;
    plate->setPosition(right > 0 ? -right - kFromEdge : left < 0 ? -left + kFromEdge : 0, 0);
    run(sequence(moveBy(0.3f, {0, rise_}), wait(0.8f), removeSelf()));
}
