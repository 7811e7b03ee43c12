#include "engine/nodes/Clip.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "looks/Look.h"

namespace {

constexpr float kNarrow = 0.45f; // a 20:9 phone's width divided by its height

std::unique_ptr<Node> phone(const std::string& picture, Size screen)
{
    constexpr float kFrame = 12;
    const auto plate = [](Size size) {
        auto shape = std::make_unique<NineSlice>("#kit_shape_button.png");
        shape->setSize(size);
        return shape;
    };
    const Size whole{screen.width + kFrame, screen.height + kFrame};
    auto phone = std::make_unique<Node>();
    Node* shadow = phone->add(plate(whole));
    shadow->setColor(Color::black());
    shadow->setOpacity(70);
    shadow->setPosition(0, -10);
    phone->add(plate(whole))->setColor({28, 16, 72});
    phone->add(std::make_unique<Clip>(plate(screen)))->add<Sprite>(picture)->setSize(screen);
    return phone;
}

} // namespace

/// The picture in the README: five phones with pictures that tools/picture has taken before.
LOOK(games, "games")
{
    constexpr float kHeight = 540, kMiddle = 640, kGap = 30, kLower = 16;
    Sheets::use(scene, "common/kit");
    const Size size = Stage::get().size();
    auto* sky = scene.add<Sprite>("common/sky.png");
    sky->setSize(size);
    sky->setPosition(size.width / 2, size.height / 2);
    float left = (size.width - kNarrow * (4 * kHeight + kMiddle) - 4 * kGap) / 2;
    for (const std::string game : {"yahtzee", "baloot", "ludo", "guess", "spy"}) {
        const bool isMiddle = game == "ludo";
        const float height = isMiddle ? kMiddle : kHeight, width = kNarrow * height;
        scene.add(phone("games/" + game + ".png", {width, height}))
            ->setPosition(left + width / 2, size.height / 2 - (isMiddle ? 0 : kLower));
        left += width + kGap;
    }
}
