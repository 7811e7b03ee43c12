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

/// An actor stands where the story moves him.
Puppet* cast(const Puppet& story, const char* place, YahtzeeAnimation::Effect actor)
{
    Puppet* added = story.find(place)->add(std::move(actor));
    added->setAnchor({0.5f, 0});
    return added;
}

} // namespace

void YahtzeeOpeningAnimation::onEnter()
{
    auto* story = add<Puppet>("yahtzee_sd/animate/opening.ExportJson");
    story->setPosition(size().width / 2, size().height / 2);
    story->setScale(std::max(size().width / kDesign.width, size().height / kDesign.height));
    Puppet* vexo = cast(*story, "huhu", YahtzeeAnimation::openingHuhu());
    Puppet* princess = cast(*story, "princess", YahtzeeAnimation::openingPrincess());
    cast(*story, "dragon", YahtzeeAnimation::openingDragon());
    story->play(1);

    delayCallBack(this, 2, YahtzeeSound::opHuoqiu);
    delayCallBack(this, 3, [=] {
        princess->play("scare", Puppet::Loop::Once);
        vexo->play("jump", Puppet::Loop::Once);
    });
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
    for (const char* figure : {"Dragon", "princess", "huhu"})
        YahtzeeAnimation::removePngAnimation(figure);
}

} // namespace yahtzee
