#include "app/product/yahtzee/views/match/Seat.h"

#include "app/product/yahtzee/model/PetSkill.h"
#include "app/product/yahtzee/views/common/PetAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/match/Face.h"
#include "app/product/yahtzee/views/match/SkillCard.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/Vibration.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/Pastimes.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"

#include <algorithm>

namespace yahtzee {

namespace {

enum { kTextZ = 5, kPetZ = 10, kBubbleZ = 20 };

constexpr float kPetHeight = 10;
constexpr float kNameWidth = 100;
constexpr int kHalf = kTurnSeconds / 2, kToAct = 10, kLastSeconds = 7;
constexpr float kBubbleJump = 100;

} // namespace

Seat::Seat(GameUser& room, PlayerInfo& player, Node& board)
    : player(&player), room_(room), board_(board), isMine_(room.isMe(player))
{
}

void Seat::onEnter()
{
    layout_ = parent();
    Node& panel = part("player_bg");
    for (const char* name : {"text_name", "text_score", "btn_skill"})
        part(name).setZ(kTextZ);
    for (const char* name : {"pet_wt", "img_tuoguan", "img_tuoguan_sign"})
        part(name).setZ(kPetZ);
    ring_ = panel.add<TurnRing>(isMine_ ? "#my_progress.png" : "#opp_progress.png");
    ring_->setPosition(panel.size().width / 2, panel.size().height / 2);

    Node& stand = part("pet_wt");
    pet_ = stand.add<PetAnimation>(player->petId);
    pet_->setPosition(stand.size().width / 2, kPetHeight);
    pet_->standByAnimation();
    // The layout's nodes stay for another player, so these listeners have to end with the seat.
    const auto untilLeft = [this](const TouchListenerPtr& tap) { whenLeft([tap] { tap->remove(); }); };
    untilLeft(addClickEventListener(
        &stand, [this] { notify(onTouched); }, {}, 1));
    if (isMine_)
        untilLeft(addClickEventListener(&part("img_tuoguan"), [this] { notify(onAutoPlayEnded); }));
    addSkill();

    Node* bubble = board_.add(Layout::loadNode("layout/yahtzee/Node_Chat.csb"), kBubbleZ);
    const auto follow = [this, bubble, &stand] {
        bubble->setPosition(board_.toLocal(stand.toScreen({stand.size().width / 2, 0})));
    };
    bubble->fitToScreen(follow);
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *bubble, // Arabic has the seats the other way round
                                [follow](const Event&) { follow(); });
    Node* chat = bubble->find("chat_node");
    chat->setVisible(false);
    bubble_.emplace(*chat, chat->position() + Vec2{0, kBubbleJump}, false);
    whenLeft([bubble = Ref<Node>(bubble)] { KW::remove(bubble); });
}

void Seat::addSkill()
{
    skill_ = isMine_ && room_.getKind() == RoomKind::Ranked ? skillOf(player->petId) : 0;
    if (!skill_)
        return;
    Node& button = part("btn_skill");
    button.setVisible(true);
    Node* glow = button.parent()->add(YahtzeeAnimation::playSkillEffectAnimation(), 1);
    glow->setPosition(button.position());
    addClickEventListener(&button, [this] { showSkill(); });
}

void Seat::showSkill()
{
    KW::remove(board_.child(SkillCard::kName));
    if (!player)
        return;
    Node* card = board_.add(std::make_unique<SkillCard>(*player, skill_), kBubbleZ);
    card->fitToScreen(whileAlive(this, [this, card] {
        const Node& button = part("btn_skill");
        const float edge = UserData::isArLanguage() ? button.size().width : 0;
        card->setPosition(board_.toLocal(button.toScreen({edge, 0})));
    }));
}

void Seat::markSkill(bool tells)
{
    Node& tick = *part("btn_skill").find("reached");
    const bool isReached = getAim(skill_, *player).isReached;
    if (tells && isReached && !tick.visible()) {
        showSkill();
        pet_->winAnimation();
    }
    tick.setVisible(isReached);
}

void Seat::show()
{
    auto& name = dynamic_cast<Label&>(part("text_name"));
    if (room_.isPet(*player)) { // a pet's name may get smaller, but is never cut off
        name.setText(playerName(room_, *player));
        name.fit(kNameWidth);
    } else {
        showFitting(name, player->nickname, kNameWidth);
    }
    dynamic_cast<Label&>(part("text_score")).setText(std::to_string(player->sheet.total));
    if (isMine_)
        pet_->setScale(UserData::isArLanguage() ? -1 : 1, 1); // in Arabic, turns the pet's tail away from the points
    showAutoPlay();
    markSkill(false);
    if (player->hasLeft)
        showLeft();
}

void Seat::countTotal()
{
    if (!player)
        return;
    markSkill(true);
    auto* label = dynamic_cast<Label*>(&part("text_score"));
    if (toInteger(label->text()) == player->sheet.total)
        return;
    numChangeEffect(label, player->sheet.total, [=] {
        label->run(sequence(scaleTo(0.2f, 1.4f), scaleTo(0.2f, 1), call([=] {
                                Node* sparkle = label->add(YahtzeeAnimation::playSumScoreAnimation());
                                sparkle->setPosition(label->size().width / 2, label->size().height / 2);
                            })));
    });
}

// ---- During the match

void Seat::startRing(double passed)
{
    if (ring_->running() && !player->secondsLeft)
        return;
    isHalfOver_ = false;
    const int left = std::exchange(player->secondsLeft, 0);
    part("glow").setVisible(true);
    ring_->start(std::max(float((left ? left : kTurnSeconds) - passed), 0.0f), kTurnSeconds,
                 [this](int seconds) { onSecond(seconds); });
}

void Seat::onSecond(int left)
{
    if (left == kHalf) {
        isHalfOver_ = true;
        vibrate();
    } else if (left == kToAct && isMine_ && !player->autoPlay) {
        closePastimesInTime(board_); // also a chat in which they write: it hides the dice
    } else if (left <= kLastSeconds && left >= 0 && isHalfOver_ && !isSilent_) {
        YahtzeeSound::doDo();
    }
}

void Seat::stopRing()
{
    ring_->clear();
    part("glow").setVisible(false);
}

void Seat::showAutoPlay()
{
    if (!player)
        return;
    part("img_tuoguan").setVisible(player->autoPlay);
    part("img_tuoguan_sign").setVisible(player->autoPlay && isMine_);
    showText(part("img_tuoguan"), "img_auto", YahtzeeConfigHelp::getTip("AUTO"));
}

void Seat::say(const ChatMessage& message)
{
    bubble_->show(message, isMine_);
}

void Seat::showLeft()
{
    pet_->loseAnimation();
    darkNode(&part("player_bg"));
}

void Seat::clear()
{
    for (const char* name : {"text_name", "text_score"})
        dynamic_cast<Label&>(part(name)).setText("");
    for (const char* name : {"img_tuoguan", "img_tuoguan_sign", "glow"})
        part(name).setVisible(false);
    pet_->remove();
    ring_->remove();
    remove();
}

} // namespace yahtzee
