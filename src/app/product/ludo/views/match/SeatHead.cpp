#include "app/product/ludo/views/match/SeatHead.h"

#include "app/product/ludo/model/PlayerInfo.h"
#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/utils/common/Avatars.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/views/common/LightSweep.h"
#include "engine/nodes/Clip.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

namespace {

constexpr float kFaceSize = 120;

Vec2 middleOf(const Node& node)
{
    return {node.size().width / 2, node.size().height / 2};
}

} // namespace

SeatHead::SeatHead(Node& target, int viewSeat) : target_(target), viewSeat_(viewSeat)
{
    Node& frame = part("btn_head_bg_win");
    ring_ = frame.add<TurnRing>("#" + BoardPicture::getArt(viewSeat).turnRing);
    ring_->setPosition(middleOf(frame));
    if (viewSeat == 3)
        frame.setTag(GuideAnchorTags::HeadOpposite);
    part("getout").setVisible(false);
    part("team").setVisible(false);
}

Node& SeatHead::part(const char* name) const
{
    return *target_.find(name);
}

void SeatHead::setCaptions()
{
    GlobalLoadLanguageHandle(part("getout").find("ttf"), "LEFT", false, true);
}

Vec2 SeatHead::getScreenPosition() const
{
    const Node& head = part("btn_head_bg");
    return head.toScreen(middleOf(head));
}

/// Shows its children in the shape of a head.
Node& SeatHead::addMask()
{
    KW::remove(mask_);
    Node& frame = part("btn_head_bg");
    auto shape = std::make_unique<Sprite>("#ludo_gh_base_bg.png");
    shape->setScale(1.05f);
    mask_ = frame.add<Clip>(std::move(shape));
    mask_->setPosition(middleOf(frame));
    return *mask_;
}

// ---- Somebody sits here

void SeatHead::show(const PlayerInfo& player, bool isTeam)
{
    removeInvitation();
    const BoardPicture::Art& art = BoardPicture::getArt(player.seatId);
    GlobalUpdateSpriteFrame(&part("btn_head_bg_win"), art.headRing);
    ring_->setPicture("#" + art.turnRing);
    GlobalLoadHeadHandle(&addMask(), player.playerId, player.getIcon(), kFaceSize);
    setGrey(false);
    part("getout").setVisible(false);
    part("team").setVisible(isTeam);
    part("team").find<Label>("ttf")->setText(player.seatId % 2 ? "A" : "B");
}

void SeatHead::removeFace()
{
    KW::remove(mask_);
}

void SeatHead::clear()
{
    removeFace();
    part("team").setVisible(false);
}

void SeatHead::showLeft()
{
    setGrey(true);
    part("getout").setVisible(true);
    part("team").setVisible(false);
}

void SeatHead::setGrey(bool grey)
{
    for (const char* name : {"btn_head_bg", "btn_head_bg_win"})
        darkNode(&part(name), grey);
}

void SeatHead::showPlace(int place)
{
    Node& head = part("btn_head_bg_win");
    const Size size = head.size();
    if (place == 1)
        head.add<Sprite>("#ludo_gh_rank1_crown.png")->setPosition(size.width / 2, size.height);
    if (place <= 3)
        head.add<Sprite>("#ludo_gh_rank" + std::to_string(place) + ".png")
            ->setPosition(viewSeat_ <= 2 ? size.width : 0, size.height / 2);
}

// ---- Nobody does

void SeatHead::showMatching()
{
    auto* strip = addMask().add<Sprite>("#ludo_gh_matching_strip.png");
    strip->setAnchor({0.5f, 1});
    strip->run(forever(sequence(place({0, 60}), ::moveTo(1, {0, 540}))));
}

void SeatHead::showInvitation(std::function<void()> onTouched)
{
    removeInvitation();
    Node& head = part("btn_head_bg");
    auto* button = head.add<Sprite>("#icon_invite.png");
    button->setPosition(middleOf(head));
    addClickEventListenerLudo(button, std::move(onTouched));
    if (viewSeat_ == 3) // one is enough to catch the eye
        button->add<LightSweep>(LightSweep::Shape::Round, button->size());
    invitation_ = button;
}

void SeatHead::removeInvitation()
{
    KW::remove(invitation_);
}

} // namespace ludo
