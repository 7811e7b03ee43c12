#include "app/product/ludo/views/match/SeatDice.h"

#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/product/ludo/views/common/Pointer.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/match/SeatHead.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"

#include <algorithm>

namespace ludo {

namespace {

constexpr float kPressed = 0.9f;
constexpr float kBob = 14;
constexpr float kDiceRoom = 3; // dice that fit beside the head in full size

} // namespace

SeatDice::SeatDice(Node& target, int viewSeat)
    : LayoutParts(target), viewSeat_(viewSeat), button_(part("btn_shaizi_bg"))
{
    button_.setTag(viewSeat == 3 ? GuideAnchorTags::DiceOpposite : GuideAnchorTags::Dice);
    setColour(BoardPicture::getArt(viewSeat).rollButton);
    newDie();
}

void SeatDice::listen(std::function<void()> onRoll)
{
    addClickEventListener(&button_, std::move(onRoll), "", kPressed);
    bob(part("side_bar"), kBob);
    part("light").run(forever(sequence(fadeTo(0.7f, 130), fadeTo(0.7f, 255))));
}

void SeatDice::setColour(const std::string& picture)
{
    GlobalUpdateSpriteFrame(&button_, picture);
}

bool SeatDice::showPartner(const PlayerInfo& partner)
{
    auto& face = part<Sprite>("partner");
    const bool isNew = !face.visible();
    setColour(BoardPicture::getArt(partner.seatId).rollButton);
    showFace(face, partner);
    face.setVisible(true);
    return isNew;
}

void SeatDice::refresh(bool isShown, bool isTurn, bool canRoll, bool isDue)
{
    const Color color = isTurn ? Color::white() : BoardPicture::DUSK;
    button_.setVisible(isShown);
    button_.setColor(color);
    button_.isClickable = canRoll;
    part("icon_shaizi_cont").setVisible(isShown);
    die_->setColor(color);
    for (const char* sign : {"side_bar", "light"})
        part(sign).setVisible(isShown && canRoll && isDue);
}

Sprite& SeatDice::newDie()
{
    const Color color = die_ ? die_->color() : Color::white();
    KW::remove(die_);
    die_ = part("icon_shaizi_cont").add<Sprite>("#dice0.png");
    die_->setColor(color);
    return *die_;
}

void SeatDice::tumble()
{
    isTumbling_ = true;
    GameAnimation::shaiziAuto(newDie());
}

void SeatDice::land(int value, std::function<void()> done)
{
    if (!std::exchange(isTumbling_, false))
        newDie();
    GameAnimation::shaizi(*die_, value, std::move(done));
}

void SeatDice::rest(const std::vector<int>& hand)
{
    isTumbling_ = false;
    GameAnimation::defaultShaiZi(newDie(), hand.empty() ? 0 : hand.back());
}

void SeatDice::showHand(const std::vector<int>& hand)
{
    Node& row = part("shaizi_cont");
    row.removeChildren();
    const float scale = std::min(1.0f, kDiceRoom / float(hand.size()));
    int place = 0;
    for (int value : hand) {
        auto* die = row.add<Sprite>("#dice" + std::to_string(value) + ".png");
        die->setScale(scale);
        die->setPosition(BoardPicture::getHandPos(viewSeat_, ++place) * scale);
    }
}

} // namespace ludo
