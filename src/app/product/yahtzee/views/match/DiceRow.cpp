#include "app/product/yahtzee/views/match/DiceRow.h"

#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"

#include <algorithm>
#include <cmath>

namespace yahtzee {

namespace {

constexpr int kFlightZ = 15;
constexpr float kStagger = 0.05f;
constexpr Vec2 kOwnHand{360, -75}; // behind the buttons

/// Shows a die `away` from its place on the raft. Its shadow stays there.
void put(Node& die, Vec2 away, float scale)
{
    const Size box = die.parent()->size();
    die.setPosition(Vec2{box.width / 2, box.height / 2} + away);
    die.setScale(scale);
    Node& shadow = *die.find("shadow");
    shadow.setPosition(Vec2{die.size().width / 2, 8} - away * (1 / scale));
    shadow.setOpacity(255 / (1 + away.length() / 100));
}

void lay(Node& die)
{
    die.stopActions();
    put(die, {}, 1);
}

/// Brings a die to its place in two hops, each as long as a round of its pictures, and squashes it as its face shows.
/// `from`: where it starts, counted from that place.
Action toss(Vec2 from)
{
    constexpr float kHop = 0.25f, kHigh = 90, kLow = 30, kNearer = 400, kSquash = 0.1f;
    constexpr float kCube = 1.08f; // the pictures of the tumbling cube are smaller than the faces
    return sequence(tween(2 * kHop, 0, 2,
                          [from](Node& die, float hops) {
                              const float hop = hops - std::floor(hops);
                              const float height = 4 * hop * (1 - hop) * (hops < 1 ? kHigh : kLow);
                              const Vec2 away = from * std::max(0.0f, 1 - hops) + Vec2{0, height};
                              put(die, away, kCube + away.y / kNearer);
                          }),
                    tween(kSquash, -1, 1, [](Node& die, float time) {
                        const float squash = 1 - time * time;
                        put(die, {0, -9 * squash}, 1);
                        die.setScale(1 + 0.14f * squash, 1 - 0.2f * squash);
                    }));
}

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
    for (size_t die = 0; die < faces_.size(); ++die) {
        lay(*faces_[die]);
        showFace(*faces_[die], skin, side.dice[die]);
    }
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
        lay(*face);
        face->setVisible(false);
    }
    showHolds({});
}

/// Throws a die from a hand beside the raft, or up from the raft if it lies there already.
void DiceRow::throwDie(Sprite& die, float delay, Vec2 hand, int skin, int face, std::function<void()> onLanded) const
{
    const Vec2 from = die.visible() ? Vec2{} : hand - die.parent()->position();
    lay(die);
    die.run(sequence(wait(delay), call([=, &die] {
                         notify(onThrown);
                         put(die, from, 1);
                         die.setVisible(true);
                         die.run(toss(from));
                         YahtzeeAnimation::rollDice(&die, skin, face, onLanded);
                     })));
}

void DiceRow::roll(const Side& side, int skin, std::function<void()> onLanded)
{
    auto left = std::make_shared<int>(0);
    for (int die = 0; die < kDice; ++die) {
        if (side.isHeld(die))
            continue;
        throwDie(*faces_[size_t(die)], kStagger * float((*left)++), kOwnHand, skin, side.dice[size_t(die)], [=] {
            if (--*left == 0)
                onLanded();
        });
    }
    if (*left == 0)
        onLanded();
}

void DiceRow::rollOther(const Dice& dice, int skin)
{
    constexpr float kBeside = 170;
    clear();
    other_.setVisible(true);
    const Vec2 hand{UserData::isArLanguage() ? -kBeside : other_.size().width + kBeside, other_.size().height / 2};
    for (size_t die = 0; die < otherFaces_.size(); ++die) {
        otherFaces_[die]->setVisible(false);
        throwDie(*otherFaces_[die], kStagger * float(die), hand, skin, dice[die]);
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
        lay(*face);
}

} // namespace yahtzee
