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

void showFace(Sprite& ring, const PlayerInfo& player)
{
    const BoardPicture::Art& art = BoardPicture::getArt(player.seatId);
    ring.setPicture("#" + art.headRing);
    ring.removeChildren();
    if (player.getIcon().empty())
        ring.add<Sprite>("#" + art.pieceInBase)->setPosition(centreOf(ring));
    else
        GlobalLoadHeadHandle(&ring, player.playerId, player.getIcon(), kFaceSize, false, centreOf(ring));
}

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

bool SeatHead::showPlace(int place)
{
    if (place <= 0 || std::exchange(place_, place) == place)
        return false;
    for (const Ref<Node>& sign : std::exchange(signs_, {}))
        KW::remove(sign);
    Node& head = part("btn_head_bg_win");
    const Size size = head.size();
    const auto add = [&](const std::string& picture, Vec2 position) {
        signs_.push_back(head.add<Sprite>(picture));
        signs_.back()->setPosition(position);
    };
    if (place == 1)
        add("#ludo_gh_rank1_crown.png", {size.width / 2, size.height});
    if (place <= 3)
        add("#ludo_gh_rank" + std::to_string(place) + ".png", {viewSeat_ <= 2 ? size.width : 0, size.height / 2});
    return true;
}

void SeatHead::fetchSigns(std::function<void()> onLanded)
{
    constexpr float kAppear = 0.25f, kToRead = 0.8f, kFlight = 0.4f;
    constexpr float kLarge = 1.2f, kArc = 110;
    constexpr Vec2 kAboveTitle{0, 70};
    const Node& title = part("title");
    for (const Ref<Node>& sign : signs_) {
        sign->setScale(0);
        if (sign != signs_.front()) {
            sign->run(sequence(wait(kAppear + kToRead + kFlight), ease(Ease::BackOut, scaleTo(kAppear, 1))));
            continue;
        }
        const Vec2 end = sign->position(), from = sign->parent()->toLocal(title.toScreen(kAboveTitle));
        sign->setPosition(from);
        sign->run(sequence(ease(Ease::BackOut, scaleTo(kAppear, kLarge * title.scale())), wait(kToRead),
                           together(jumpBy(kFlight, end - from, kArc), scaleTo(kFlight, 1)), call(onLanded)));
    }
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
