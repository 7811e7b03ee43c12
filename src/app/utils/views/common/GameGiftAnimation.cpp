#include "app/utils/views/common/GameGiftAnimation.h"

#include "app/Game.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/common/CommonAnimation.h"
#include "engine/base/Random.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kFullScreen = 500;
constexpr int kEggGift = 17;
/// Points a second.
constexpr float kEggSpeed = 1800;

void playAndRemove(Puppet& effect, std::function<void()> callback)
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

void GameGiftAnimation::onEnter()
{
    Sheets::use(*this, "common/gift");
    if (gift_.count >= kFullScreen)
        return playGiftAnimation();
    const int count = gift_.count < 20 ? gift_.count : gift_.count < 50 ? 20 : 50;
    for (int i = 0; i < count; ++i)
        send(i, count);
    playSound();
}

/// Plays the sound of the gift. All games use the sounds of draw-and-guess.
void GameGiftAnimation::playSound() const
{
    const Game::Sounds& sounds = Game::current().sounds;
    const std::string name = gift_.giftId == kEggGift ? sounds.eggs : "guess_story_rose";
    if (!name.empty())
        playIfOn(sounds.isOn, "sound/guess/" + name + ".mp3");
}

/// Sends one picture on its way, in a curve of its own. The more there are, the farther they spread.
void GameGiftAnimation::send(int index, int count)
{
    constexpr float kFlight = 0.8f, kAll = 0.8f, kBetween = 0.12f;
    constexpr float kNear = 90, kFarther = 7, kLarge = 1.5f;
    const float reach = kNear + kFarther * float(count), turn = Random::real(0, 2 * 3.1416f);
    const Vec2 aside = (from_ + to_) * 0.5f + Vec2{std::cos(turn), std::sin(turn)} * reach;
    auto* icon = add<Sprite>(picture_);
    icon->setPosition(from_);
    icon->setScale(0);
    const auto follow = [=, from = from_, to = to_](Node& icon, float way) {
        const float left = 1 - way;
        icon.setPosition(from * (left * left) + aside * (2 * left * way) + to * (way * way));
    };
    icon->run(sequence(wait(float(index) * std::min(kBetween, kAll / float(count))),
                       together(ease(Ease::SineInOut, tween(kFlight, 0, 1, follow)), rotateBy(kFlight, 360),
                                sequence(scaleTo(kFlight / 2, kLarge), scaleTo(kFlight / 2, kLarge / 2))),
                       call([this, icon] {
                           icon->remove();
                           if (childCount() == 0)
                               land();
                       })));
}

void GameGiftAnimation::playGiftAnimation()
{
    CommonAnimation::load("guess_anim_gift", whileAlive(this, [this](std::unique_ptr<Puppet> gift) {
                              const Size screen = Stage::get().size();
                              gift->setPosition(screen.width / 2, screen.height / 2);
                              gift->setHandler([this](Puppet&, Puppet::Moment moment, const std::string&) {
                                  if (moment == Puppet::Moment::Completed)
                                      land();
                              });
                              add(std::move(gift))->play(1);
                          }));
}

void GameGiftAnimation::land()
{
    remove();
    landed_();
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
