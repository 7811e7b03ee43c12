#include "app/utils/views/common/GameGiftAnimation.h"

#include "app/Game.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "engine/base/Random.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

namespace {

constexpr int kFullScreen = 500;
constexpr int kColumns = 5;
constexpr int kEggGift = 17;
/// Points a second.
constexpr float kEggSpeed = 1800;

float placeOf(int index, int count)
{
    const float width = Stage::get().size().width, step = width * 0.15f;
    float x = width * 0.2f + float((index - 1) % kColumns) * step;
    if (count == 1)
        x = width / 2 + float(Random::whole(-100, 100));
    else if (count == 2)
        x = width / 2 + float(Random::whole(90, 200) * (index == 1 ? 1 : -1));
    else if (count == 3)
        x = width / 2 + float((index - 2) * 200 + Random::whole(-100, 100));
    return x + Random::real(-step / 2, step / 2);
}

void playAndRemove(Puppet& effect, std::function<void()> callback = nullptr)
{
    effect.play(1);
    effect.setHandler([callback = std::move(callback)](Puppet& effect, Puppet::Moment, const std::string&) {
        Ref<Node> over = &effect;
        delayCallBack(effect.parent(), 0.5f, [over] { KW::remove(over); });
        if (callback)
            callback();
    });
}

} // namespace

GameGiftAnimation::GameGiftAnimation(int giftId, int num, const GiftItem* gift) : giftId_(giftId), num_(num)
{
    if (gift)
        picture_ = "#" + gift->amt_icon + ".png";
}

void GameGiftAnimation::onEnter()
{
    Sheets::use(*this, "common/gift");
    if (num_ >= kFullScreen) {
        playGiftAnimation();
        remove();
        return;
    }
    const int count = num_ < 20 ? num_ : num_ < 50 ? 20 : 50;
    for (int i = 1; i <= count && !picture_.empty(); ++i)
        drop(i, count);
    playSound();
    if (childCount() == 0)
        remove();
}

/// Plays the sound of the gift. All games use the sounds of draw-and-guess.
void GameGiftAnimation::playSound() const
{
    const Game::Sounds& sounds = Game::current().sounds;
    const std::string name = giftId_ == kEggGift ? sounds.eggs : "guess_story_rose";
    if (!name.empty())
        playIfOn(sounds.isOn, "sound/guess/" + name + ".mp3");
}

void GameGiftAnimation::drop(int index, int count)
{
    const float height = Stage::get().size().height;
    const float seconds = (index % 2 ? 5 : 4) + Random::real(-1, 1);
    auto* icon = add<Sprite>(picture_);
    icon->setPosition(placeOf(index, count), height);
    icon->setRotation(float(Random::whole(0, 360)));
    icon->run(forever(rotateBy(6, 360)));
    icon->run(sequence(moveBy(seconds, {0, -height - 20}), call([this, icon] {
                           icon->remove();
                           if (childCount() == 0)
                               remove();
                       })));
}

void GameGiftAnimation::playGiftAnimation()
{
    CommonAnimation::load("guess_anim_gift", [](std::unique_ptr<Puppet> gift) {
        const Size screen = Stage::get().size();
        gift->setPosition(screen.width / 2, screen.height / 2);
        playAndRemove(*Stage::get().scene()->add(std::move(gift)));
    });
}

void GameGiftAnimation::peltedBadEggs(Vec2 from, Vec2 to, std::function<void()> callback)
{
    CommonAnimation::load("baloot_jidan", [=](std::unique_ptr<Puppet> egg) {
        egg->setPosition(from);
        Puppet* thrown = Stage::get().scene()->add(std::move(egg));
        thrown->run(
            sequence(::moveTo((to - from).length() / kEggSpeed, to), call([=] { playAndRemove(*thrown, callback); })));
    });
}
