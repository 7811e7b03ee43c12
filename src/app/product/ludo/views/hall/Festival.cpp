#include "app/product/ludo/views/hall/Festival.h"

#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

void decorateHall(Node& background)
{
    Sheets::use(background, "resources_sd/ludo_zsj");
    const Size size = background.size();
    auto* sky = background.add<Sprite>("resources_sd/ludo_bg/ludo_hall_zsj_bg.png");
    sky->setName("festival_sky");
    sky->setSize(size);
    sky->setPosition(size.width / 2, size.height / 2);
    const auto showSky = [sky] { sky->setVisible(UserData::isArLanguage()); };
    showSky();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *sky, [showSky](const Event&) { showSky(); });
    for (int place = -1; place <= 1; ++place) {
        auto* houses = background.add<Sprite>("#ludo_zsj_building.png");
        houses->setFlip(place != 0, false);
        houses->setAnchor({0.5f, 0});
        houses->setPosition(size.width / 2 + float(place) * houses->size().width, 0);
    }
}

void decoratePanel(Node& panel)
{
    Sheets::use(panel, "resources_sd/ludo_zsj");
    const Size size = panel.size();
    auto* left = panel.add(std::make_unique<Sprite>("#ludo_zsj_group_star2.png"), -1);
    left->setAnchor({0, 0});
    left->setPosition(0, size.height);
    left->add(CommonAnimation::actionZSJYang())->setPosition(100, 20);
    auto* right = panel.add(std::make_unique<Sprite>("#ludo_zsj_group_star1.png"), -1);
    right->setAnchor({1, 0});
    right->setPosition(size.width, size.height);
    right->add<Sprite>("#ludo_zsj_heart.png")->setPosition(83, 0);
}

} // namespace ludo
