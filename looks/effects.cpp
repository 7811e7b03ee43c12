#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sprite.h"
#include "looks/Look.h"

namespace {

/// A moment of a movement that goes on for a while: where the strips below stand still. Look at them with --wait 3.
constexpr float kStill = 3.5f;

void addSky(Scene& scene)
{
    scene.add<Sprite>("common/sky.png")->setPosition(360, 640);
}

std::string fileOf(const std::string& pet)
{
    return "yahtzee_sd/animate/pet/" + pet + "/" + pet + ".skel";
}

Puppet* addPuppet(Scene& scene, const std::string& animation, Vec2 place, float scale, Vec2 anchor = {0.5f, 0.5f})
{
    auto* puppet = scene.add<Puppet>(animation);
    puppet->setAnchor(anchor);
    puppet->setPosition(place);
    puppet->setScale(scale);
    return puppet;
}

/// Plays up to a moment and stands still there.
void showMoment(Puppet* puppet, const std::string& movement, float moment)
{
    puppet->run(sequence(wait(kStill - moment), call([=] { puppet->play(movement); }), wait(moment),
                         call([=] { puppet->setSpeed(0); })));
}

void showStrip(Scene& scene, const std::string& pet, const std::string& movement, float seconds, float y)
{
    for (int i = 0; i < 6; ++i)
        showMoment(addPuppet(scene, fileOf(pet), {65.0f + 118 * float(i), y}, 0.5f, {0.5f, 0}), movement,
                   seconds * float(i + 1) / 7);
}

} // namespace

LOOK(pets, "effects/pets")
{
    addSky(scene);
    int i = 0;
    for (const PetConfig& pet : YahtzeeConfigHelp::getPetList()) {
        addPuppet(scene, fileOf(pet.standbyFile), {75.0f + 142 * float(i % 5), 1100.0f - 178 * float(i / 5)}, 0.62f,
                  {0.5f, 0})
            ->play(pet.standbyAction);
        ++i;
    }
}

LOOK(pet_moves, "effects/pet-moves")
{
    addSky(scene);
    float y = 1110;
    for (auto [pet, movement, seconds] : {std::tuple("vexo", "Standby", 3.2f), std::tuple("vexo", "victory", 2.0f),
                                          std::tuple("vexo", "Loser", 2.4f), std::tuple("coco", "victory", 2.0f),
                                          std::tuple("mr_silence", "loser", 2.4f), std::tuple("inky", "victory", 2.0f),
                                          std::tuple("clover", "loser", 2.4f)}) {
        showStrip(scene, pet, movement, seconds, y);
        y -= 178;
    }
}

/// Each gift as it flies, and at three moments after it has landed.
LOOK(gifts, "effects/gifts")
{
    addSky(scene);
    int i = 0;
    for (const GiftItem& gift : BalootConfigHelp::getCartoonConfig()) {
        const std::string file = "common/animate/" + gift.name + "/" + gift.name + ".ExportJson";
        const Vec2 place{i % 2 ? 410.0f : 55.0f, 1190.0f - 178 * float(i / 2)};
        addPuppet(scene, file, place, 0.55f);
        for (int moment = 1; moment <= 3; ++moment)
            showMoment(addPuppet(scene, file, place + Vec2{float(moment) * 87, 0}, 0.55f), "1", 0.05f + 0.45f * float(moment));
        ++i;
    }
}

LOOK(sheep, "effects/sheep")
{
    addSky(scene);
    scene.add(CommonAnimation::actionZSJYang())->setPosition(360, 640);
}

LOOK(large_gift, "effects/large-gift")
{
    addSky(scene);
    Puppet::load("common/animate/guess_anim_gift/guess_anim_gift.ExportJson"); // or it may come after the picture
    scene.add<GameGiftAnimation>(12, 500, nullptr);
}

LOOK(gift_shower, "effects/gift-shower")
{
    addSky(scene);
    scene.add<GameGiftAnimation>(12, 50, YahtzeeConfigHelp::getGiftById(12));
}
