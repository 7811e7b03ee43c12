#include "app/product/yahtzee/views/match/TurnButtons.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/LightSweep.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/scene/Places.h"
#include "engine/ui/Button.h"

namespace yahtzee {

namespace {

// Positions in the row of buttons, which is as wide as the design. In Arabic, they count from the right.
constexpr float kWidth = 720, kLeft = 4, kRight = 716;
constexpr float kChatRight = 124;
constexpr float kPlayLeft = 454;

constexpr float kBesideFace = 68, kBesideCaption = 16;
constexpr float kSweep = 0.5f, kBurst = 1;
constexpr float kShadow = 23;

std::function<void()> withClick(const std::function<void()>& callback)
{
    return [&callback] {
        YahtzeeSound::buttonClick();
        callback();
    };
}

void lay(const Node& group, const std::string& text, float width)
{
    auto& caption = *group.find<Label>("ttf");
    Node& beside = *group.find("beside");
    const float other = beside.size().width + kBesideCaption;
    showText(group, "ttf", text, width - other);
    const float side = UserData::isArLanguage() ? -1 : 1;
    caption.setPosition(-side * other / 2, 0);
    beside.setPosition(side * (caption.size().width + kBesideCaption) / 2, 0);
}

} // namespace

TurnButtons::TurnButtons(Node& layout, bool hasChat)
    : roll_(*layout.find<Button>("btn_roll")), play_(*layout.find<Button>("btn_play")), hasChat_(hasChat)
{
    roll_.onClick = withClick(onRoll);
    play_.onClick = withClick(onPlay);
    roll_.onPhase = [this](TouchPhase phase) {
        if (phase == TouchPhase::Press)
            sweep();
    };
}

void TurnButtons::showTexts()
{
    const auto tip = [](const char* key) { return YahtzeeConfigHelp::getTip(key); };
    const float face = roll_.size().width - kBesideFace;
    lay(*roll_.find("rolls"), tip("YA_ROLL"), face);
    lay(*roll_.find("more"), tip("YA_MORE_ROLL"), face);
    play_.title().setText(tip("YA_WRITE_POINTS"));
}

void TurnButtons::showRolls(const Side& side)
{
    const bool isFree = side.leftFreeRolls() > 0;
    const int shownBefore = std::exchange(shownRolls_, side.leftFreeRolls());
    if (isFree && roll_.visible() && shownBefore == side.leftFreeRolls() + 1)
        burst();
    roll_.needsPause = !isFree;
    roll_.find("rolls")->setVisible(isFree);
    roll_.find("more")->setVisible(!isFree);
    for (int number = 1; number <= Side::kFreeRolls; ++number) {
        const std::string name = std::to_string(number);
        roll_.find<Sprite>("roll" + name)
            ->setPicture(number <= side.leftFreeRolls() ? "#ya_play_no" + name + ".png" : "#ya_btn_fill.png");
    }
    roll_.find<Label>("cost")->setText(std::to_string(Side::kRollPrice));
}

/// Lets stars burst from the roll button. They are not added to the button itself, which turns grey meanwhile with all
/// that it holds.
void TurnButtons::burst()
{
    Node& row = *roll_.parent();
    Node* stars = row.add(YahtzeeAnimation::playRollButtonBombAnimation());
    stars->setPosition(row.toLocal(middleOf(roll_)));
    stars->run(sequence(wait(kBurst), removeSelf()));
}

void TurnButtons::enable(bool roll, bool play)
{
    allowClick(roll_, roll);
    Node* glow = roll_.find("glow");
    const bool glows = roll && roll_.find("more")->visible();
    if (glow->visible() != glows) {
        glow->setVisible(glows);
        glow->stopActions();
        glow->run(forever(sequence(fadeOut(0.5f), fadeIn(0.5f))));
    }
    allowClick(play_, play);
}

void TurnButtons::arrange(bool withPlay)
{
    const float left = hasChat_ ? kChatRight : kLeft, right = withPlay ? kPlayLeft : kRight;
    play_.setVisible(withPlay);
    roll_.setSize({right - left, roll_.size().height});
    const float middle = (left + right) / 2;
    roll_.setPosition(UserData::isArLanguage() ? kWidth - middle : middle, roll_.position().y);
    showTexts();
}

void TurnButtons::hide()
{
    roll_.setVisible(false);
    play_.setVisible(false);
}

void TurnButtons::sweep()
{
    if (light_)
        return;
    const Size size{roll_.size().width - kShadow, roll_.size().height - kShadow};
    light_ = roll_.add<LightSweep>(LightSweep::Shape::Button, size);
    delayCallBack(light_, kSweep, [this] { KW::remove(light_); });
}

} // namespace yahtzee
