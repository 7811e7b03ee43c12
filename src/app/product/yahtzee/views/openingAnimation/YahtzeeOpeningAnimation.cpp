#include "app/product/yahtzee/views/openingAnimation/YahtzeeOpeningAnimation.h"

#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/utils/common/Effects.h"
#include "engine/base/Errors.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace yahtzee {

namespace {

constexpr Size kDesign{720, 1280};
constexpr float kLength = 13.3f;

/// A ball of fire: the seconds of the story at which it leaves the dragon's mouth and lands, and where it bursts.
struct Fireball {
    float leaves;
    float lands;
    const char* burst;
};
constexpr Fireball kFireballs[] = {{4.2f, 4.8f, "burst 1"}, {4.95f, 5.5f, "burst 2"}, {5.55f, 6, "burst 3"}};
/// The seconds for which the dragon draws breath before each ball of fire.
constexpr float kBreath = 0.35f;
constexpr int kHeadTrack = 1;

Puppet* cast(const Puppet& story, const char* place, YahtzeeAnimation::Effect actor)
{
    Puppet* added = story.find(place)->add(std::move(actor));
    added->setAnchor({0.5f, 0});
    return added;
}

} // namespace

void YahtzeeOpeningAnimation::onEnter()
{
    loadYahtzeeEffect("op_burn");
    auto* story = add<Puppet>("yahtzee_sd/animate/opening.ExportJson");
    story->setAnchor({0.5f, 0}); // a wide window cuts off the sky, not the ground, where all happens
    story->fitToScreen([this, story] {
        story->setPosition(size().width / 2, 0);
        story->setScale(std::max(size().width / kDesign.width, size().height / kDesign.height));
    });
    Puppet* vexo = cast(*story, "huhu", YahtzeeAnimation::openingHuhu());
    Puppet* princess = cast(*story, "princess", YahtzeeAnimation::openingPrincess());
    Puppet* dragon = cast(*story, "dragon", YahtzeeAnimation::openingDragon());
    story->play(1);

    delayCallBack(this, 2, YahtzeeSound::opHuoqiu);
    delayCallBack(this, 3, [=] {
        princess->play("scare", Puppet::Loop::Forever);
        vexo->play("jump", Puppet::Loop::Once);
    });
    delayCallBack(this, 3.9f, [=] { vexo->play("shield"); });
    for (const Fireball& ball : kFireballs) {
        delayCallBack(this, ball.leaves - kBreath, [=] { dragon->play("spit", Puppet::Loop::Once, kHeadTrack); });
        delayCallBack(this, ball.lands, [=] {
            cast(*story, ball.burst, YahtzeeAnimation::openingBurn());
            YahtzeeSound::opBurn();
        });
    }
    delayCallBack(this, 8.5f, [=] {
        vexo->play("scare", Puppet::Loop::Once);
        YahtzeeSound::opLongziluodi();
    });
    delayCallBack(this, 10, [=] { princess->play("cage", Puppet::Loop::Once); });
    delayCallBack(this, 11.5f, [=] { vexo->play("chase"); });
    delayCallBack(this, kLength, [this] {
        notify(onOver_);
        remove();
    });
}

void YahtzeeOpeningAnimation::onExit()
{
    for (const char* figure : {"Dragon", "princess", "huhu", "burn"})
        YahtzeeAnimation::removePngAnimation(figure);
}

} // namespace yahtzee
