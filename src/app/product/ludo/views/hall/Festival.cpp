#include "app/product/ludo/views/hall/Festival.h"

#include "app/utils/common/Layout.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

namespace {

constexpr const char *kHouses = "festive_houses", *kHeart = "festive_heart", *kSheep = "festive_sheep";

void addHouses(Node& ground, int z)
{
    Node* houses = ground.add(Layout::loadNode("layout/ludo/FestiveHouses.csb"), z);
    houses->setName(kHouses);
    houses->setPosition(ground.size().width / 2, 0);
}

Node* addSheep(Node& parent, int z)
{
    Node* sheep = parent.add(CommonAnimation::actionZSJYang(), z);
    sheep->setName(kSheep);
    return sheep;
}

} // namespace

void decorateHall(Node& background)
{
    const Size size = background.size();
    auto* sky = background.add<Sprite>("resources_sd/ludo_bg/ludo_hall_zsj_bg.png");
    sky->setName("festival_sky");
    sky->setSize(size);
    sky->setPosition(size.width / 2, size.height / 2);
    const auto showSky = [sky] { sky->setVisible(UserData::isArLanguage()); };
    showSky();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *sky, [showSky](const Event&) { showSky(); });
    addHouses(background, 0);
}

void decorateSetup(Node& panel)
{
    addHouses(*panel.parent(), -1);
    Sheets::use(panel, "resources_sd/ludo_zsj");
    const Size size = panel.size();
    auto* left = panel.add(std::make_unique<Sprite>("#ludo_zsj_group_star2.png"), -1);
    left->setAnchor({0, 0});
    left->setPosition(0, size.height);
    addSheep(*left, 0)->setPosition(100, 20);
    auto* right = panel.add(std::make_unique<Sprite>("#ludo_zsj_group_star1.png"), -1);
    right->setAnchor({1, 0});
    right->setPosition(size.width, size.height);
    auto* heart = right->add<Sprite>("#ludo_zsj_heart.png");
    heart->setName(kHeart);
    heart->setPosition(83, 0);
}

void decorateTeam(Node& panel)
{
    Node& popup = *panel.parent();
    for (const char* name : {kHouses, kHeart, kSheep})
        popup.find(name)->remove();
    constexpr float kSheepHeight = 90;
    const Size size = popup.size();
    addSheep(popup, -1)->setPosition(size.width / 2, kSheepHeight);
    constexpr Vec2 kStars[] = {{-240, -128}, {-130, -64}, {130, -90}, {240, -154}, {0, -26}};
    Node* sky = popup.add(std::make_unique<Node>(), -1);
    sky->setPosition(size.width / 2, size.height);
    for (const Vec2 star : kStars)
        sky->add<Sprite>("#ludo_zsj_star1.png")->setPosition(star);
}

} // namespace ludo
