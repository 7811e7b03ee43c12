#include "app/utils/views/lobby/Balance.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kFlight = 0.4f, kCount = 0.5f;
/// An older answer of the web server, which takes an amount back, is followed by a newer one within so many seconds.
constexpr float kOldAnswer = 1;

template <class T> T& firstIn(const Node& sign)
{
    return dynamic_cast<T&>(*sign.search([](const Node& node) { return dynamic_cast<const T*>(&node); }));
}

} // namespace

Balance::Balance(Node& sign, const char* event, long long (UserData::*amount)() const)
    : sign_(sign), label_(firstIn<Label>(sign)), coin_(firstIn<Sprite>(sign)), event_(event), amount_(amount)
{
}

void Balance::onEnter()
{
    target_ = most_ = (*app->userData.*amount_)();
    show(target_);
    GameEvent::addEventListener(event_, *this, [this](const Event&) { follow(); });
}

void Balance::follow()
{
    const long long amount = (*app->userData.*amount_)();
    waiting_.stop();
    if (amount > target_ && Cover::over(sign_)) {
        waiting_ = every(0, [this] {
            if (!Cover::over(sign_))
                follow();
        });
        return;
    }
    if (amount == target_)
        return;
    const bool isGain = amount > most_;
    target_ = amount;
    most_ = std::max(most_, amount);
    settling_.stop();
    settling_ = delayCallBack(this, kOldAnswer, [this] { most_ = target_; });
    counting_.stop();
    if (isGain)
        throwCoins();
    counting_ = run(sequence(wait(isGain ? kFlight : 0), call([this] { count(); })));
}

void Balance::count()
{
    counting_ = run(tween(kCount, 0, 1, [this, from = shown_](Node&, float part) {
        show(part < 1 ? from + std::llround(double(target_ - from) * part) : target_);
    }));
}

void Balance::show(long long amount)
{
    shown_ = amount;
    label_.setText(NumberFormatInternational(double(amount)));
}

/// Coins fly into the sign one after the other, from where a box shows its prize. They lie a little to the side on
/// which the sign is, so that gold and gems that come together are two heaps.
void Balance::throwCoins()
{
    constexpr int kCoins = 7;
    constexpr float kApart = 0.04f, kLarge = 1.8f, kHeight = 0.6f, kAside = 0.3f;
    constexpr Vec2 kSpread{80, 50};
    const Size screen = Stage::get().size();
    const Vec2 sign = coin_.toScreen({coin_.size().width / 2, coin_.size().height / 2}), to = toLocal(sign);
    const float middle = screen.width / 2;
    const Vec2 from = toLocal({middle + (sign.x - middle) * kAside, screen.height * kHeight});
    for (int i = 0; i < kCoins; ++i) {
        const float angle = 6.2832f * float(i) / kCoins;
        const Vec2 aside{kSpread.x * std::cos(angle), kSpread.y * std::sin(angle)};
        const Action fly = ease(Ease::QuadIn, together(::moveTo(kFlight, to), scaleTo(kFlight, coin_.scale())));
        auto* coin = add<Sprite>(coin_.frame());
        coin->setPosition(from + aside);
        coin->setScale(kLarge);
        coin->run(sequence(wait(kApart * float(i)), fly, removeSelf()));
    }
    run(sequence(wait(kFlight), call([this] { greetCoins(); })));
}

void Balance::greetCoins()
{
    constexpr float kHop = 14, kHopping = 0.2f;
    playIfOn(Game::current().sounds.isOn, "sound/ludo/coins.mp3");
    coin_.run(jumpBy(kHopping, {}, kHop));
    label_.run(jumpBy(kHopping, {}, kHop));
}
