#include "app/GameIds.h"
#include "app/Platform.h"
#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/PetHead.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "app/utils/views/common/GameGiftAnimation.h"
#include "engine/layout/Puppet.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "looks/Look.h"

namespace {

/// Seconds until showMoment() stops the movement. A look plays for one second by itself, so the picture needs --wait 3.
constexpr float kStill = 3.8f;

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

void giveRoses(Scene& scene, int count)
{
    constexpr int kRose = 12;
    scene.add<GameGiftAnimation>(GivenGift{0, 0, kRose, count}, *YahtzeeConfigHelp::getGiftById(kRose), Vec2{100, 300},
                                 Vec2{620, 900}, [] {});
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
    for (auto [pet, movement, seconds] :
         {std::tuple("vexo", "Standby", 3.2f), std::tuple("vexo", "victory", 2.0f), std::tuple("vexo", "Loser", 2.4f),
          std::tuple("coco", "victory", 2.0f), std::tuple("snoozy", "Standby", 3.7f),
          std::tuple("bongo", "Standby", 2.1f), std::tuple("clover", "loser", 2.4f)}) {
        showStrip(scene, pet, movement, seconds, y);
        y -= 178;
    }
}

LOOK(gifts, "effects/gifts")
{
    addSky(scene);
    float y = 1225;
    for (const GiftItem& gift : BalootConfigHelp::getCartoonConfig()) {
        const std::string file = "common/animate/" + gift.name + "/" + gift.name + ".ExportJson";
        addPuppet(scene, file, {90, y}, 0.36f);
        for (int moment = 1; moment <= 3; ++moment)
            showMoment(addPuppet(scene, file, {90 + 180 * float(moment), y}, 0.36f), "1",
                       0.05f + 0.45f * float(moment));
        y -= 98;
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
    Puppet::load("common/animate/guess_anim_gift/guess_anim_gift.ExportJson");
    giveRoses(scene, 500);
}

LOOK(many_roses, "effects/many-roses")
{
    addSky(scene);
    giveRoses(scene, 50);
}

/// The small effects of the dice game; the next look has its creatures. The coins and diamonds that fly apart after a
/// purchase show with --wait 3.
LOOK(dice_effects, "effects/dice")
{
    using Y = YahtzeeAnimation;
    addSky(scene);
    int i = 0;
    for (auto make : {Y::playGuaJinXingAnimation,
                      Y::playGuaXingAnimation,
                      Y::playPingZiAnimation,
                      Y::pveAlarmClockAnimation,
                      Y::shopGoldMoney,
                      Y::rankingPiaoAnimation,
                      Y::rankingSleepAnimation,
                      Y::beeAnimation,
                      Y::pveAchCandlelightAnimation,
                      Y::pveAchTelephoneAnimation,
                      Y::pveAchFlameAnimation,
                      Y::pveAchYellowflameAnimation,
                      Y::playGuaXingKuangAnimation,
                      Y::rankingAcquisitionAnimation,
                      Y::ggkFanShuAnimation,
                      Y::hallTreasureBoxAnimation,
                      Y::firstCanGetReward,
                      Y::shanAnimation,
                      Y::pveAchSwallowAnimation,
                      Y::pveAchBaoxiangshanAnimation}) {
        scene.add(make())->setPosition(90 + 180 * float(i % 4), 1150 - 240 * float(i / 4));
        ++i;
    }
    float x = 200;
    for (const std::string purchase : {"anim_jinbi", "anim_diamond"}) {
        showMoment(addPuppet(scene, "yahtzee_sd/animate/" + purchase + "/" + purchase + ".ExportJson", {x, 170}, 1),
                   "1", 0.4f);
        x += 320;
    }
}

LOOK(dice_creatures, "effects/creatures")
{
    using Y = YahtzeeAnimation;
    addSky(scene);
    int i = 0;
    for (auto make : {Y::openingHuhu, Y::openingHuhuq, Y::openingBurn, Y::pveAchSadAnimation, Y::move_CAnimation,
                      Y::move_HAnimation, Y::pveAchLizardAnimation, Y::pveAchVergenceAnimation,
                      Y::pveAchRaiseEyebrowAnimation, Y::pveAchTwinklebrowAnimation, Y::pveAchGuangtuanAnimation}) {
        scene.add(make())->setPosition(130 + 230 * float(i % 3), 1130 - 300 * float(i / 3));
        ++i;
    }
    scene.add(Y::openingPrincess())->setPosition(590, 230);
    Puppet* dragon = scene.add(Y::openingDragon());
    dragon->setPosition(360, 230);
    dragon->setScale(0.3f);
}

LOOK(dice_moments, "effects/moments")
{
    addSky(scene);
    float y = 1180;
    for (const char* effect : {"anim_WOW", "anim_excellent", "anim_unbelievable", "yahzee_shuzixing", "yahzee_lanxxing",
                               "yahzee_SHUjinxing", "fish"}) {
        const std::string file = std::string("yahtzee_sd/animate/") + effect + "/" + effect + ".ExportJson";
        for (int moment = 1; moment <= 3; ++moment)
            showMoment(addPuppet(scene, file, {240 * float(moment) - 120, y}, 0.33f + 0.2f * (y < 750)),
                       effect == std::string("fish") ? "Diving" : "1", 0.12f + 0.25f * float(moment));
        y -= 152;
    }
}

LOOK(elf_prince, "effects/elf-prince")
{
    addSky(scene);
    Puppet::load("yahtzee_sd/animate/pet/Elf_Prince/special/E_vortex/E_vortex.ExportJson");
    YahtzeeAnimation::playSpecialAction5029(&scene);
}

LOOK(confetti, "effects/confetti")
{
    addSky(scene);
    scene.add(YahtzeeAnimation::winPiaoHua())->setPosition(360, 640);
}

/// This look and the next two need --game 1.
LOOK(award_pet, "effects/award-pet")
{
    addSky(scene);
    scene.add<YahtzeeAwardAlert>(5023, 1, false, true);
}

LOOK(award_gold, "effects/award-gold")
{
    addSky(scene);
    scene.add<YahtzeeAwardAlert>("gold", 500, false, true);
}

LOOK(award_ticket, "effects/award-ticket")
{
    addSky(scene);
    scene.add<YahtzeeAwardAlert>(1002, 3, false, true);
}

LOOK(pet_heads, "effects/pet-heads")
{
    Platform::gameId = GAME_YAHTZEE_ID;
    addSky(scene);
    int i = 0;
    for (const PetConfig& pet : YahtzeeConfigHelp::getPetList()) {
        scene.add<PetHead>(pet.id)->setPosition(90 + 135 * float(i % 5), 1180 - 165 * float(i / 5));
        ++i;
    }
}

LOOK(dice_roll, "effects/dice-roll")
{
    addSky(scene);
    int i = 0;
    for (const DiceSkinConfig& skin : YahtzeeConfigHelp::getDiceList()) {
        Sheets::use(scene, "yahtzee_sd/yahtzee_dice_skin/" + std::to_string(skin.id));
        const Vec2 place{120 + 160 * float(i % 4), 1100 - 300 * float(i / 4)};
        const std::string face = "#ya_" + std::to_string(skin.id) + "_1.png";
        auto* rolling = scene.add<Sprite>(face);
        rolling->setPosition(place);
        rolling->run(
            sequence(wait(0.7f + 0.04f * float(i)), call([=] { YahtzeeAnimation::rollDice(rolling, skin.id, 6); })));
        auto* still = scene.add<Sprite>(face);
        still->setPosition(place - Vec2{0, 130});
        YahtzeeAnimation::rollDice(still, skin.id, i % 6 + 1);
        ++i;
    }
}
