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
    picture_->setPosition(kTouchArea.width / 2, kTouchArea.height / 2);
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
