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
#include "engine/scene/Places.h"

namespace ludo {

namespace {

constexpr float kFaceSize = 120;

Vec2 centreOf(const Node& node)
{
    return {node.size().width / 2, node.size().height / 2};
}

} // namespace

SeatHead::SeatHead(Node& target, int viewSeat) : LayoutParts(target), viewSeat_(viewSeat)
{
    Node& frame = part("btn_head_bg_win");
    ring_ = frame.add<TurnRing>("#" + BoardPicture::getArt(viewSeat).turnRing);
    ring_->setPosition(centreOf(frame));
    if (viewSeat == 3)
        part("btn_head_bg").setTag(GuideAnchorTags::HeadOpposite);
    part("getout").setVisible(false);
    part("team").setVisible(false);
}

void SeatHead::setCaptions()
{
    GlobalLoadLanguageHandle(part("getout").find("ttf"), "LEFT", false, true);
}

Vec2 SeatHead::getScreenPosition() const
{
    const Node& head = part("btn_head_bg");
    return middleOf(head);
}

void SeatHead::setColour(const std::string& headRing, const std::string& turnRing)
{
    GlobalUpdateSpriteFrame(&part("btn_head_bg_win"), headRing);
    ring_->setPicture("#" + turnRing);
}

Node& SeatHead::fill(std::unique_ptr<Node> node)
{
    KW::remove(inside_);
    Node& frame = part("btn_head_bg");
    inside_ = frame.add(std::move(node));
    inside_->setPosition(centreOf(frame));
    return *inside_;
}

void SeatHead::show(const PlayerInfo& player, bool isTeam)
{
    removeInvitation();
    GlobalLoadHeadHandle(&fill(std::make_unique<Node>()), player.playerId, player.getIcon(), kFaceSize);
    setGrey(false);
    part("getout").setVisible(false);
    part("team").setVisible(isTeam);
    part("team").find<Label>("ttf")->setText(player.getLetter());
}

void SeatHead::removeFace()
{
    KW::remove(inside_);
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

std::vector<Node*> SeatHead::showPlace(int place)
{
    Node& head = part("btn_head_bg_win");
    const Size size = head.size();
    std::vector<Node*> signs;
    const auto add = [&](const std::string& picture, Vec2 position) {
        signs.push_back(head.add<Sprite>(picture));
        signs.back()->setPosition(position);
    };
    if (place == 1)
        add("#ludo_gh_rank1_crown.png", {size.width / 2, size.height});
    if (place <= 3)
        add("#ludo_gh_rank" + std::to_string(place) + ".png", {viewSeat_ <= 2 ? size.width : 0, size.height / 2});
    return signs;
}

void SeatHead::showMatching()
{
    auto shape = std::make_unique<Sprite>("#ludo_gh_base_bg.png");
    shape->setScale(kFaceSize / shape->size().width);
    auto* strip = fill(std::make_unique<Clip>(std::move(shape))).add<Sprite>("#ludo_gh_matching_strip.png");
    strip->setAnchor({0.5f, 1});
    strip->run(forever(sequence(place({0, 60}), ::moveTo(1, {0, 540}))));
}

void SeatHead::showInvitation(std::function<void()> onTouched)
{
    removeInvitation();
    Node& head = part("btn_head_bg");
    auto* button = head.add<Sprite>("#icon_invite.png");
    button->setPosition(centreOf(head));
    addClickEventListener(button, std::move(onTouched));
    if (viewSeat_ == 3) // one shining button is enough to catch the eye
        button->add<LightSweep>(LightSweep::Shape::Round, button->size());
    invitation_ = button;
}

void SeatHead::removeInvitation()
{
    KW::remove(invitation_);
}

} // namespace ludo
