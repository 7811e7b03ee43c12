#include "app/product/ludo/views/match/CardsNode.h"

#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace ludo {

namespace {

constexpr double kBetweenClicks = 0.2;
constexpr Size kTouchArea{54, 64};
constexpr Vec2 kGround{27, 12};     // where the piece stands in its touch area
constexpr Vec2 kFoot{0.5f, 0.287f}; // where the foot is in its picture

} // namespace

CardsNode::CardsNode(int seat, int viewSeat, int id)
    : seat(seat),
      viewSeat(viewSeat),
      id(id),
      art_(BoardPicture::getArt(seat)),
      card_(add<Node>()),
      picture_(card_->add<Sprite>("#" + art_.pieceInBase))
{
    card_->setSize(kTouchArea);
    card_->setAnchor({0.5f, 0.5f});
    card_->setZ(2);
    card_->add(std::make_unique<Sprite>("#piece_shadow.png"), -1)->setPosition(kGround + Vec2{2, 4});
    picture_->setAnchor(kFoot);
    picture_->setPosition(kGround);
    card_->isClickable = false;
}

void CardsNode::onEnter()
{
    addClickEventListener(card_, [this] { click(); });
}

void CardsNode::click()
{
    const double now = Stage::get().time();
    if (lastClick_ >= 0 && now - lastClick_ < kBetweenClicks)
        return;
    lastClick_ = now;
    if (func_click)
        func_click();
}

void CardsNode::refreshStateRequest(bool movable, bool mine)
{
    card_->isClickable = movable && mine;
    if (movable == bool(anim_))
        return;
    KW::remove(anim_);
    if (!movable)
        return;
    auto* light = add<Puppet>(GameAnimation::fileOf(art_.animation));
    light->setZ(1);
    light->play(1);
    anim_ = light;
}

void CardsNode::hop(int times, float seconds)
{
    constexpr float kHigh = 18, kInAir = 1.3f;
    const float rise = times > 1 ? seconds : seconds / 2;
    picture_->stopActions();
    picture_->setPosition(kGround);
    picture_->run(repeat(jumpBy(seconds, {}, kHigh), times));
    picture_->run(sequence(ease(Ease::SineOut, scaleTo(rise, kInAir)), wait(float(times) * seconds - 2 * rise),
                           ease(Ease::SineIn, scaleTo(rise, 1)), scaleTo(0.03f, 1.2f, 0.72f),
                           scaleTo(0.06f, 0.95f, 1.06f), scaleTo(0.05f, 1)));
}

void CardsNode::slideFrom(Vec2 place, float scale)
{
    constexpr float kSeconds = 0.12f;
    card_->stopActions();
    card_->setPosition((place - position()) * (1 / this->scale()));
    card_->setScale(scale / this->scale());
    card_->run(together(::moveTo(kSeconds, {}), scaleTo(kSeconds, 1)));
}

void CardsNode::showOn(int cell)
{
    picture_->setPicture("#" + (cell >= BoardPicture::getBaseCell(1, 0) ? art_.pieceInBase : art_.piece));
}

void CardsNode::showPair(bool paired)
{
    if (paired == bool(two_))
        return;
    KW::remove(dzBg_);
    KW::remove(two_);
    if (!paired)
        return;
    auto* ground = add<Sprite>("#golden_grid.png");
    ground->setZ(-1);
    dzBg_ = ground;
    auto* two = add<Label>("2", 26);
    two->setColor(Color::black());
    two->setOutline({181, 39, 10}, 1);
    two->setZ(3);
    two_ = two;
}

} // namespace ludo
