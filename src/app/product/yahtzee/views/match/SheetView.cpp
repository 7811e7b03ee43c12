#include "app/product/yahtzee/views/match/SheetView.h"

#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"

namespace yahtzee {

namespace {

const char* nameOf(int category)
{
    constexpr const char* kNames[] = {"dice1", "dice2",      "dice3", "dice4", "dice5",   "dice6", "3x",
                                      "4x",    "full_house", "small", "large", "yahtzee", "extra"};
    return kNames[category - 1];
}

constexpr const char* kExtraName = "hundred";
constexpr float kExtraOut = 6;
constexpr Color kShimmer{255, 226, 122};

/// Puts a box over its neighbours while it is chosen, since it is larger then.
void raise(Node& box, bool raised)
{
    for (Node* node = &box; node->name() != "middle_bg"; node = node->parent())
        node->setZ(raised);
}

} // namespace

SheetView::SheetView(Node& layout, const GameUser& room) : layout_(layout), room_(room)
{
    for (int category = Ones; category <= Chance; ++category) {
        addClickEventListener(
            &getBox(category), [this, category] { onTouched(category); }, {}, 1);
        setTouchable(category, false);
    }
}

NineSlice& SheetView::getBox(int category) const
{
    return *layout_.find<NineSlice>(std::string("score_") + nameOf(category));
}

Node& SheetView::getSign(int category) const
{
    return *layout_.find(std::string("icon_") + nameOf(category));
}

Label& SheetView::ownLabel(int category) const
{
    return *getBox(category).find<Label>("score");
}

Label& SheetView::otherLabel(int category) const
{
    return *layout_.find<Label>(std::string("text_enemy_") + nameOf(category));
}

Vec2 SheetView::placeOf(int category, bool other) const
{
    const Node& box = other ? static_cast<Node&>(otherLabel(category)) : getBox(category);
    return middleOf(box);
}

void SheetView::setTouchable(int category, bool touchable)
{
    getBox(category).isClickable = touchable;
    showWorth(category, touchable);
    shimmer(category, touchable && !choice_ && room_.getMyInfo()->isWorthScoring(category));
}

void SheetView::showWorth(int category, bool shown) const
{
    auto* worth = getBox(category).find<Label>("worth");
    worth->setVisible(shown);
    if (const PlayerInfo* me = room_.getMyInfo(); me && shown)
        worth->setText(std::to_string(me->sheet.getWorth(category, me->dice)));
}

void SheetView::shimmer(int category, bool shimmers)
{
    constexpr float kHalf = 0.7f;
    ActionRun& run = shimmers_[size_t(category - 1)];
    if (run.running() == shimmers)
        return;
    run.stop();
    NineSlice& box = getBox(category);
    box.setColor(Color::white());
    if (shimmers)
        run = box.run(forever(sequence(tintTo(kHalf, kShimmer), tintTo(kHalf, Color::white()))));
}

void SheetView::show()
{
    const PlayerInfo *me = room_.getMyInfo(), *opponent = room_.getOpponent();
    static const ScoreSheet empty;
    const ScoreSheet &mine = me ? me->sheet : empty, &theirs = opponent ? opponent->sheet : empty;
    for (int category = Ones; category <= Chance; ++category) {
        const size_t box = size_t(category - 1);
        showFilled(category, !mine.isOpen(category));
        ownLabel(category).setText(mine.isOpen(category) ? "" : std::to_string(mine.boxes[box]));
        showExtra(getBox(category), mine.getExtra(category), false);
        Label& other = otherLabel(category);
        other.setVisible(!theirs.isOpen(category));
        other.setText(theirs.isOpen(category) ? "" : std::to_string(theirs.boxes[box]));
        showExtra(other, theirs.getExtra(category), false);
    }
    showBottles();
}

void SheetView::showFilled(int category, bool filled)
{
    getBox(category).setPicture(filled ? "#ya_score_show_box.png" : "#ya_score_normal_box.png");
}

/// Shows the extra points for a further five of a kind.
void SheetView::showExtra(Node& box, int extra, bool counts)
{
    KW::remove(box.child(kExtraName));
    if (!extra)
        return;
    Node* seal = box.add(Layout::loadNode("layout/yahtzee/Extra.csb"));
    seal->setName(kExtraName);
    const bool isFromRight = UserData::isArLanguage();
    seal->setAnchor({isFromRight ? 0.0f : 1.0f, 0.5f});
    seal->setPosition(isFromRight ? -kExtraOut : box.size().width + kExtraOut, box.size().height);
    auto* label = seal->find<Label>("ttf");
    const auto finish = [=] { label->setText("+" + std::to_string(extra)); };
    if (counts)
        numChangeEffect(label, extra, finish);
    else
        finish();
}

void SheetView::showBottles()
{
    const auto show = [this](const std::string& whose, const PlayerInfo* player) {
        const int sum = player ? player->sheet.getUpperSum() : 0;
        layout_.find<Progress>(whose + "_progress")->setPercent(100.0f * float(sum) / ScoreSheet::kUpperGoal);
        layout_.find<Label>(whose + "_sum")
            ->setText(std::to_string(sum) + "/" + std::to_string(ScoreSheet::kUpperGoal));
    };
    show("my", room_.getMyInfo());
    show("enemy", room_.getOpponent());
}

void SheetView::choose(int category, int points)
{
    for (int each : {choice_, category})
        if (each) {
            Node* preview = getBox(each).find("preview");
            preview->setVisible(each == category);
            preview->find<Label>("score")->setText(std::to_string(points));
            raise(getBox(each), each == category);
        }
    choice_ = category;
}

void SheetView::countOwn(const ScoredTurn& turn, std::function<void()> onDone)
{
    choose(0);
    showFilled(turn.category, true);
    showExtra(getBox(turn.category), turn.extra, true);
    Label* label = &ownLabel(turn.category);
    label->setText("0");
    numChangeEffect(label, turn.score, [=] {
        label->parent()->add(YahtzeeAnimation::playScoreAnimation())->setPosition(label->position());
        onDone();
    });
}

void SheetView::countOther(const ScoredTurn& turn, std::function<void()> onDone)
{
    Label& label = otherLabel(turn.category);
    label.setVisible(true);
    label.setText("0");
    showExtra(label, turn.extra, true);
    markLatest(turn.category);
    numChangeEffect(&label, turn.score, std::move(onDone));
}

void SheetView::markLatest(int category)
{
    KW::remove(latest_);
    const Label& label = otherLabel(category);
    Node* mark = label.parent()->add<Sprite>("#ya_origin.png");
    mark->setName("latest");
    const float side = UserData::isArLanguage() ? -1 : 1;
    mark->fitToScreen([=, &label] {
        mark->setPosition(label.position() + Vec2{side * (label.size().width / 2 - 4), label.size().height / 2 - 4});
    });
    latest_ = mark;
}

void SheetView::celebrateBottle()
{
    constexpr float kSize = 0.55f; // so small that the foam comes out of the bottle's neck
    Node* bottle = layout_.find("my_progress")->parent();
    bottle->find("full")->setVisible(true);
    KW::remove(bubbles_);
    bubbles_ = bottle->add(YahtzeeAnimation::playPingZiAnimation());
    bubbles_->setAnchor({0.5f, 0});
    bubbles_->setPosition(bottle->size().width / 2, 0);
    bubbles_->setScale(kSize);
}

} // namespace yahtzee
