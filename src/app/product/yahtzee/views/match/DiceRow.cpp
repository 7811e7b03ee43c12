#include "app/product/yahtzee/views/match/DiceRow.h"

#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Clicks.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"

namespace yahtzee {

namespace {

constexpr int kFlightZ = 15;
constexpr float kStagger = 0.05f;

} // namespace

DiceRow::DiceRow(Node& layout)
    : flights_(layout.add(std::make_unique<Node>(), kFlightZ)), other_(*layout.find("challenge_bg"))
{
    for (int die = 0; die < kDice; ++die) {
        const std::string number = std::to_string(die + 1);
        boxes_.push_back(layout.find("icon_box" + number));
        faces_.push_back(boxes_.back()->find<Sprite>("sp_dice"));
        otherFaces_.push_back(other_.find<Sprite>("sp_dice" + number));
        addClickEventListener(
            boxes_.back(), [this, die] { onTouched(die); }, "dice-click", 1);
        setTouchable(die, false);
    }
}

void DiceRow::setTouchable(int die, bool touchable)
{
    getBox(die).isClickable = touchable;
}

void DiceRow::showFace(Sprite& sprite, int skin, int face)
{
    sprite.stopActions();
    sprite.setVisible(sprite.setPicture("#ya_" + std::to_string(skin) + "_" + std::to_string(face) + ".png"));
}

void DiceRow::show(const Side& side, int skin)
{
    if (!areRolled(side.dice))
        return clear();
    for (size_t die = 0; die < faces_.size(); ++die)
        showFace(*faces_[die], skin, side.dice[die]);
    showHolds(side.held);
}

void DiceRow::showHolds(const std::vector<int>& held)
{
    for (Node* box : boxes_)
        box->find("icon_locked")->setVisible(false);
    for (int die : held)
        if (die >= 0 && die < kDice)
            getBox(die).find("icon_locked")->setVisible(true);
}

void DiceRow::clear()
{
    for (Sprite* face : faces_) {
        face->stopActions();
        face->setVisible(false);
    }
    showHolds({});
}

void DiceRow::roll(const Side& side, int skin, std::function<void()> onLanded)
{
    auto left = std::make_shared<int>(0);
    for (int die = 0; die < kDice; ++die) {
        if (side.isHeld(die))
            continue;
        Sprite* sprite = faces_[size_t(die)];
        sprite->stopActions();
        sprite->run(sequence(wait(kStagger * float((*left)++)), ::show(), call([=, face = side.dice[size_t(die)]] {
                                 YahtzeeAnimation::rollDice(sprite, skin, face, [=] {
                                     if (--*left == 0)
                                         onLanded();
                                 });
                             })));
    }
    if (*left == 0)
        onLanded();
}

void DiceRow::rollOther(const Dice& dice, int skin)
{
    clear();
    other_.setVisible(true);
    for (size_t die = 0; die < otherFaces_.size(); ++die) {
        Sprite* sprite = otherFaces_[die];
        sprite->stopActions();
        sprite->setVisible(false);
        sprite->run(sequence(wait(kStagger * float(die)), ::show(),
                             call([=, face = dice[die]] { YahtzeeAnimation::rollDice(sprite, skin, face); })));
    }
}

void DiceRow::fly(const Dice& dice, int skin, bool other, Vec2 target)
{
    const std::vector<Sprite*>& faces = other ? otherFaces_ : faces_;
    for (size_t die = 0; die < faces.size(); ++die) {
        auto* copy = flights_->add<Sprite>();
        showFace(*copy, skin, dice[die]);
        const Node& from = *faces[die];
        const float scale = other_.parent()->scale();
        copy->setPosition(flights_->toLocal(middleOf(from)));
        copy->setScale(scale);
        copy->run(sequence(wait(kStagger * float(die + 1)), scaleTo(0.1f, 1.3f * scale), wait(0.1f),
                           together(::moveTo(0.25f, flights_->toLocal(target)), scaleTo(0.25f, 0.5f * scale)),
                           removeSelf()));
    }
    if (other)
        other_.setVisible(false);
    else
        clear();
}

void DiceRow::stop()
{
    flights_->removeChildren();
    other_.setVisible(false);
    for (Sprite* face : faces_)
        face->stopActions();
}

} // namespace yahtzee
