#include "app/utils/views/lobby/Balance.h"

#include "app/Game.h"
#include "app/MyApp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Sounds.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Stage.h"
#include "packages/mvc/Cover.h"

#include <cmath>

namespace {

constexpr float kFlight = 0.45f, kCount = 0.5f, kLook = 0.1f;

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
    target_ = (*app->userData.*amount_)();
    show(target_);
    GameEvent::addEventListener(event_, *this, [this](const Event&) { follow(); });
}

void Balance::follow()
{
    const long long amount = (*app->userData.*amount_)();
    waiting_.stop();
    if (amount > target_ && Cover::over(sign_)) {
        waiting_ = every(kLook, [this] {
            if (!Cover::over(sign_))
                follow();
        });
        return;
    }
    if (amount == target_)
        return;
    const bool rises = amount > target_;
    target_ = amount;
    counting_.stop();
    if (rises)
        throwCoins();
    counting_ = run(sequence(wait(rises ? kFlight : 0), call([this] { count(); })));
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

/// Coins spring up above the notices in the middle of the screen, and fly into the sign one after the other.
void Balance::throwCoins()
{
    constexpr int kCoins = 7;
    constexpr float kSpring = 0.15f, kApart = 0.04f, kLarge = 1.2f, kHeight = 0.68f;
    constexpr Vec2 kSpread{90, 50};
    const Size screen = Stage::get().size();
    const Vec2 from = toLocal({screen.width / 2, screen.height * kHeight});
    const Vec2 to = toLocal(coin_.toScreen({coin_.size().width / 2, coin_.size().height / 2}));
    for (int i = 0; i < kCoins; ++i) {
        const float angle = 6.2832f * float(i) / kCoins;
        const Vec2 aside{kSpread.x * std::cos(angle), kSpread.y * std::sin(angle)};
        const Action spring = together(ease(Ease::QuadOut, moveBy(kSpring, aside)), scaleTo(kSpring, kLarge));
        const Action fly =
            together(ease(Ease::QuadIn, ::moveTo(kFlight - kSpring, to)), scaleTo(kFlight - kSpring, coin_.scale()));
        auto* coin = add<Sprite>(coin_.frame());
        coin->setPosition(from);
        coin->setScale(0);
        coin->run(sequence(spring, wait(kApart * float(i)), fly, removeSelf()));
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
