#include "app/product/yahtzee/views/result/ResultLayer.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/product/yahtzee/views/common/YahtzeeSound.h"
#include "app/product/yahtzee/views/match/RoomTexts.h"
#include "app/product/yahtzee/views/result/Outcome.h"
#include "app/product/yahtzee/views/result/ShareCard.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/network/HttpRpcCode.h"
#include "engine/base/Errors.h"

namespace yahtzee {

namespace {

constexpr int kPartyZ = -1; // as the light behind the players

// Seconds
constexpr float kAwardsCome = 2, kGrow = 0.5f;
constexpr float kButtonsCome = 1, kRise = 0.3f;

/// The tag that the CONFIRM button has in the tutorial's table.
constexpr int kConfirmTag = 6020;

} // namespace

void ResultLayer::onEnter()
{
    add(Layout::loadLayer("layout/yahtzee/Layer_Yahtzee_Game_Result_New.csb"));
    GlobalAutoSize(find("bg"));
    HttpRpcCode::updatePlayerInfo();
    const Outcome outcome = getOutcome(room_);
    outcome == Outcome::Lost ? YahtzeeSound::fails() : YahtzeeSound::victory();
    showOutcome(*this, room_, true);
    if (outcome == Outcome::Win)
        celebrate();
    find("later")->setVisible(outcome == Outcome::Challenge);
    showText(*find("later"), "ttf", laterText(room_));
    setUpButtons();
    bringIn(showAwards(*find("awards_bg"), room_));
    if (room_.getKind() == RoomKind::Stage && outcome != Outcome::Win)
        GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { showNextTry(); });
}

/// Lets confetti fall over the whole screen, and dice jump, behind everybody. In Arabic the cup that the dice come from
/// stands on the other side.
void ResultLayer::celebrate()
{
    const PlayerInfo* me = room_.getMyInfo();
    Node& stage = *find("win");
    Node* party = stage.add(YahtzeeAnimation::victoryAnimation(me ? me->skinId : PlayerInfo::kPlainDice), kPartyZ);
    party->fitToScreen([this, party, &stage] {
        party->setSize(size());
        party->setPosition(stage.size().width / 2, stage.size().height / 2);
        const float scale = 1 / find("bg")->scale();
        party->setScale(UserData::isArLanguage() ? -scale : scale, scale);
    });
}

void ResultLayer::setUpButtons()
{
    constexpr float kShareWidth = 190, kConfirmWidth = 270;
    showText(*this, "text_share", YahtzeeConfigHelp::getTip("YA_SHARE"), kShareWidth);
    showText(*this, "text_confirm", YahtzeeConfigHelp::getTip("CONFIRM"), kConfirmWidth);
    find("sp_confirm")->setTag(kConfirmTag);
    addClickEventListener(find("sp_confirm"), [this] { notify(onConfirm); });
    addClickEventListener(find("sp_share"),
                          [this] { share_.share(std::make_unique<ShareCard>(room_), *find("sp_share")); });
}

/// Says when the pet of a lost stage plays again, as soon as the account has been read.
void ResultLayer::showNextTry()
{
    Node& later = *find("later");
    const std::string text = nextTryText(room_);
    if (!text.empty() && !later.visible()) {
        later.setScale(0);
        later.run(ease(Ease::BackOut, scaleTo(kGrow, 1)));
    }
    later.setVisible(!text.empty());
    showText(later, "ttf", text);
}

void ResultLayer::bringIn(bool hasAwards)
{
    if (hasAwards)
        for (const char* name : {"items", "node_jifen"}) {
            Node* award = find(name);
            award->setScale(0);
            award->run(sequence(wait(kAwardsCome), ease(Ease::BackOut, scaleTo(kGrow, 1))));
        }
    // The glow and the buttons rise from below the screen. The glow is the highest, and so decides how far.
    const Node& glow = *find("glow");
    const Vec2 way{0, glow.transform().apply({0, glow.size().height}).y - glow.parent()->toLocal({0, 0}).y};
    const float start = hasAwards ? kAwardsCome + kGrow : kButtonsCome;
    for (const char* name : {"sp_share", "sp_confirm", "glow"}) {
        Node* button = find(name);
        button->setPosition(button->position() - way);
        button->run(sequence(wait(start), ease(Ease::BackOut, moveBy(kRise, way))));
    }
}

} // namespace yahtzee
