#include "app/utils/views/match/InvitationStrip.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "packages/mvc/AppBase.h"
#include "packages/mvc/Cover.h"

namespace {

constexpr float kSlides = 0.25f, kStripHeight = 90, kTick = 0.2f;
constexpr const char* kButtons[] = {"btn_sure", "btn_cancel"};

std::string titleOf(const std::string& from, int gameId, long long ante)
{
    const Game* game = Game::find(gameId);
    const std::string fee = NumberFormatInternational(double(ante)) + " 🪙";
    return fillMarkers(ante ? "@name@ · @game@ · @fee@" : "@name@ · @game@",
                       {{"name", ownWay(from)}, {"game", game ? game->title() : ""}, {"fee", ownWay(fee)}});
}

} // namespace

InvitationStrip::InvitationStrip(const std::string& from, int gameId, long long ante, Answered answered)
    : InvitationStrip(titleOf(from, gameId, ante), "GO_THERE_LATER", false, std::move(answered))
{
}

void InvitationStrip::onEnter()
{
    const Game& game = Game::current();
    panel_ = add(Layout::loadLayer(isCostly_ ? "layout/common/CostlyStrip.csb" : "layout/common/InvitationStrip.csb"))
                 ->find("bg");
    dynamic_cast<NineSlice&>(*panel_).setPicture("#kit_panel_" + game.name + ".png");
    for (const char* label : {"title", "text"})
        panel_->find<Label>(label)->setOutline(game.waiting.edge, 4);
    addClickEventListener(panel_, nullptr, "", 1); // keeps touches from the buttons of the match
    addClickEventListener(panel_->find("btn_sure"), [this] { end(true); });
    addClickEventListener(panel_->find("btn_cancel"), [this] { end(false); });
    fitToScreen([this] { showTexts(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) { showTexts(); });
    setVisible(false);
    countDown();
    every(kTick, [this] { countDown(); });
}

void InvitationStrip::showTexts() const
{
    constexpr float kButtonsWidth = 300, kCaption = 84;
    const Game& game = Game::current();
    const float width = panel_->size().width - kButtonsWidth;
    showText(*panel_, "title", title_, width);
    showText(*panel_, "text", game.text(question_), width);
    showText(*panel_, "btn_sure", game.text("YES"), kCaption);
    showText(*panel_, "btn_cancel", game.text("NO"), kCaption);
}

void InvitationStrip::setTitle(std::string title)
{
    title_ = std::move(title);
    showTexts();
}

/// Makes room for what opens, for an earlier strip, and in the player's turn where that needs the top edge. Only the
/// time counts in which they could answer. Once they have had time to read the strip, it does not come down again.
void InvitationStrip::countDown()
{
    constexpr float kReads = 5;
    constexpr float kAims = 0.9f; // a finger on its way to what the strip covers must not answer
    const Cover* top = Cover::top();
    if (!answered_ || (top && top->isHint())) // nobody can answer what a hint has dimmed
        return;
    const ViewBase* scene = AppBase::getRunningScene();
    const bool isTopNeeded = Game::current().alerts.isTopForTurn && scene && scene->isAsked();
    const auto isStrip = [](const Node& node) { return dynamic_cast<const InvitationStrip*>(&node) != nullptr; };
    const bool hasRoom = !isTopNeeded && !Cover::isAnyOpen() && parent()->search(isStrip) == this;
    if (!hasRoom && secondsShown_ > kReads)
        return end({});
    if (hasRoom && !visible())
        comeDown();
    setVisible(hasRoom);
    secondsShown_ = hasRoom ? secondsShown_ + kTick : 0;
    for (const char* button : kButtons)
        panel_->find(button)->isClickable = secondsShown_ > kAims;
    if (hasRoom && (secondsLeft_ -= kTick) <= 0)
        end({});
}

void InvitationStrip::comeDown()
{
    stopActions();
    setPosition(0, kStripHeight);
    run(ease(Ease::SineOut, moveBy(kSlides, {0, -kStripHeight})));
}

void InvitationStrip::end(std::optional<bool> isAccepted)
{
    if (!answered_)
        return; // the strip is already on its way out
    run(sequence(ease(Ease::SineIn, moveBy(kSlides, {0, kStripHeight})), removeSelf()));
    std::exchange(answered_, nullptr)(isAccepted);
}
