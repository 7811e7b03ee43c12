#include "app/utils/views/common/RotateChooseView.h"

#include "app/utils/common/Effects.h"
#include "app/utils/event/GameEvent.h"
#include "engine/base/Errors.h"

#include <cmath>
#include <utility>

namespace {

constexpr float kPitch = 254, kAside = 0.67f;
constexpr Color kPale{179, 194, 220};
constexpr float kStep = 0.3f, kRest = 0.05f, kBeforeSpin = 0.2f;
constexpr int kSpin = 4;
constexpr float kTap = 10, kSwipe = 50;

} // namespace

void RotateChooseView::onEnter()
{
    for (size_t i = 0; i < cards_.size(); ++i) {
        Node& card = *cards_[i].view;
        card.moveTo(*this, i == front_);
        card.setTag(kFirstTag + int(i));
        card.setScale(i == front_ ? 1 : kAside);
        tint(card, 0, i == front_);
    }
    place();
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) {
        if (!isTurning_)
            place();
    });
    listen();
}

void RotateChooseView::place()
{
    isFromRight_ = LayoutFile::isFromRight();
    const float next = isFromRight_ ? -kPitch : kPitch;
    const float places[] = {0, next, -next};
    for (size_t i = 0; i < cards_.size(); ++i)
        cards_[i].view->setPosition(places[(i + cards_.size() - front_) % cards_.size()], 0);
}

void RotateChooseView::listen()
{
    TouchListener swipe;
    swipe.hearsDescendants = true;
    swipe.began = [this](const Touch& touch) {
        hasTurned_ = false;
        return visibleOnStage() && covers(touch.position);
    };
    swipe.keeps = [this](Vec2 position) { return covers(position); };
    swipe.moved = [this](const Touch& touch) { follow(touch); };
    listenTouch(std::move(swipe));
    for (const Card& card : cards_) {
        TouchListener tap;
        tap.canPress = [&card] { return card.view->visibleOnStage(); };
        tap.began = [&card](const Touch& touch) { return card.view->covers(touch.position); };
        tap.ended = [this, &card](const Touch& touch) {
            if (!std::exchange(isSpinning_, false) && !hasTurned_ && touch.travelled() <= kTap)
                notify(card.onChoose);
        };
        card.view->listenTouch(std::move(tap));
    }
}

bool RotateChooseView::covers(Vec2 point) const
{
    return std::fabs(toLocal(point).y) <= front().size().height / 2;
}

void RotateChooseView::follow(const Touch& touch)
{
    const float way = touch.position.x - touch.start.x;
    if (hasTurned_ || std::fabs(way) < kSwipe)
        return;
    hasTurned_ = true;
    isSpinning_ = false;
    turn(way > 0);
}

void RotateChooseView::turn(bool fromLeft, std::function<void()> onDone)
{
    if (isTurning_ || !canTurn)
        return;
    isTurning_ = true;
    const size_t next = (front_ + (fromLeft != isFromRight_ ? 2 : 1)) % 3;
    const float way = fromLeft ? kPitch : -kPitch;
    for (size_t i = 0; i < cards_.size(); ++i) {
        Node& card = *cards_[i].view;
        const bool isFar = i != next && i != front_; // this card passes behind the others
        card.run(moveBy(kStep, {isFar ? -2 * way : way, 0}));
        card.run(scaleTo(kStep, i == next ? 1 : kAside));
        tint(card, kStep, i == next);
    }
    delayCallBack(this, kStep / 2, [this, next] {
        for (size_t i = 0; i < cards_.size(); ++i)
            cards_[i].view->setZ(i == next);
    });
    delayCallBack(this, kStep + kRest, [this, next, onDone = std::move(onDone)] {
        isTurning_ = false;
        front_ = next;
        notify(onDone);
    });
}

void RotateChooseView::spin()
{
    isSpinning_ = true;
    delayCallBack(this, kBeforeSpin, [this] { turnOn(kSpin); });
}

void RotateChooseView::turnOn(int turns)
{
    isSpinning_ = isSpinning_ && turns > 0;
    if (isSpinning_)
        turn(isFromRight_, [this, turns] { turnOn(turns - 1); });
}

void RotateChooseView::tint(Node& card, float seconds, bool isInFront)
{
    const Color color = isInFront ? Color::white() : kPale;
    for (Node* part : card.children())
        if (seconds > 0)
            part->run(tintTo(seconds, color));
        else
            part->setColor(color);
}
