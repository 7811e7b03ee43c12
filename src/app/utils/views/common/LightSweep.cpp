#include "app/utils/views/common/LightSweep.h"

#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"

#include <utility>

namespace {

constexpr float kSweep = 0.5f, kCalmSweep = 0.8f;
constexpr float kPause = 1.5f, kCalmPause = 4;

} // namespace

LightSweep::LightSweep(Shape shape, Size size, bool isCalm) : shape_(shape), size_(size), isCalm_(isCalm) {}

std::unique_ptr<NineSlice> LightSweep::makeShape() const
{
    auto shape = std::make_unique<NineSlice>(shape_ == Shape::Round   ? "#kit_shape_round.png"
                                             : shape_ == Shape::Large ? "#kit_shape_large.png"
                                                                      : "#kit_shape_button.png");
    shape->setAnchor({0.5f, 0.5f});
    shape->setSize(size_);
    return shape;
}

void LightSweep::onEnter()
{
    Sheets::use(*this, "common/kit");
    sweep();
    whenScreenChanges([this, button = parent()->size()]() mutable {
        const Size before = std::exchange(button, parent()->size());
        if (button == before)
            return;
        size_ = {size_.width + button.width - before.width, size_.height + button.height - before.height};
        removeChildren();
        sweep();
    });
}

void LightSweep::sweep()
{
    setPosition(parent()->size().width / 2, parent()->size().height / 2);
    setStencil(makeShape());
    auto* light = add<Sprite>("#kit_light.png");
    light->setScale(std::max(1.0f, size_.height / light->size().height));
    const float beyond = (size_.width + light->size().width) / 2;
    const float seconds = isCalm_ ? kCalmSweep : kSweep, pause = isCalm_ ? kCalmPause : kPause;
    light->run(
        forever(sequence(place({-beyond, 0}), ::moveTo(seconds, {beyond, 0}), call([this] { jump(); }), wait(pause))));
}

void LightSweep::jump()
{
    if (isCalm_)
        return;
    parent()->run(sequence(scaleTo(0.2f, 1.1f), scaleTo(0.1f, 0.95f), scaleTo(0.1f, 1.05f), scaleTo(0.1f, 1)));
    Node* flash = add(makeShape());
    flash->setOpacity(0);
    flash->run(sequence(fadeTo(0.1f, 128), fadeOut(0.1f), removeSelf()));
}
