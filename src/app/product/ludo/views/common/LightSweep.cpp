#include "app/product/ludo/views/common/LightSweep.h"

#include "app/GlobalFun.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

namespace {

constexpr float kSweep = 0.5f;
constexpr float kPause = 1;

std::unique_ptr<NineSlice> makeShape(const std::string& picture, Size size)
{
    auto shape = std::make_unique<NineSlice>(picture);
    shape->setAnchor({0.5f, 0.5f});
    shape->setSize(size);
    return shape;
}

} // namespace

LightSweep::LightSweep(std::string shape, Size size) : shape_(std::move(shape)), size_(size) {}

void LightSweep::onEnter()
{
    GlobalFun::load("ludo_hall");
    setPosition(parent()->size().width / 2, parent()->size().height / 2);
    setStencil(makeShape(shape_, size_));
    auto* light = add<Sprite>("#ludo_hall_share_light_1.png");
    light->setScale(std::max(1.0f, size_.height / light->size().height));
    const float beyond = (size_.width + light->size().width) / 2;
    light->run(forever(
        sequence(place({-beyond, 0}), ::moveTo(kSweep, {beyond, 0}), call([this] { jump(); }), wait(0.5f + kPause))));
}

void LightSweep::jump()
{
    parent()->run(sequence(scaleTo(0.2f, 1.1f), scaleTo(0.1f, 0.95f), scaleTo(0.1f, 1.05f), scaleTo(0.1f, 1)));
    Node* flash = add(makeShape(shape_, size_));
    flash->setOpacity(0);
    flash->run(sequence(fadeTo(0.1f, 128), fadeOut(0.1f), removeSelf()));
}

} // namespace ludo
