#include "app/utils/views/match/InvitationStrip.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/NineSlice.h"
#include "packages/mvc/AppBase.h"
#include "packages/mvc/Cover.h"

namespace {

constexpr float kSlides = 0.25f, kStripHeight = 90, kTick = 0.2f;

} // namespace

void InvitationStrip::onEnter()
{
    constexpr float kCaption = 84;
    const Game& game = Game::current();
    panel_ = add(Layout::loadLayer("layout/common/InvitationStrip.csb"))->find("bg");
    dynamic_cast<NineSlice&>(*panel_).setPicture("#kit_panel_" + game.name + ".png");
    for (const char* label : {"title", "text"})
        panel_->find<Label>(label)->setOutline(game.waiting.edge, 4);
    addClickEventListener(panel_, nullptr, "", 1); // keeps touches from the buttons of the match
    for (const auto& [button, caption, isYes] : {std::tuple("btn_sure", "YES", true), {"btn_cancel", "NO", false}}) {
        Node* answer = panel_->find(button);
        showText(*panel_, button, game.text(caption), kCaption);
        addClickEventListener(answer, [this, isAccepted = isYes] { end(isAccepted); });
    }
    fitToScreen([this] { showTexts(); });
    setVisible(false);
    countDown();
    every(kTick, [this] { countDown(); });
}

void InvitationStrip::showTexts() const
{
    constexpr float kButtons = 300;
    const float width = panel_->size().width - kButtons;
    showText(*panel_, "title", title(), width);
    showText(*panel_, "text", Game::current().text("GO_THERE_LATER"), width);
}

std::string InvitationStrip::title() const
{
    const Game* game = Game::find(gameId_);
    const std::string fee = NumberFormatInternational(double(ante_)) + " 🪙";
    return fillMarkers(ante_ ? "@name@ · @game@ · @fee@" : "@name@ · @game@",
                       {{"name", ownWay(from_)}, {"game", game ? game->title() : ""}, {"fee", ownWay(fee)}});
}

/// Makes room for what the player opens, and in their turn where that needs the top edge. Only the time counts in which
/// they could answer.
void InvitationStrip::countDown()
{
    constexpr float kAims = 0.9f; // a finger on its way to what the strip covers must not answer
    if (!answered_)
        return;
    const ViewBase* scene = AppBase::getRunningScene();
    const bool isTopNeeded = Game::current().alerts.isTopForTurn && scene && scene->isAsked();
    const bool hasRoom = !isTopNeeded && !Cover::isAnyOpen();
    if (hasRoom && !visible())
        comeDown();
    setVisible(hasRoom);
    secondsShown_ = hasRoom ? secondsShown_ + kTick : 0;
    for (const char* button : {"btn_sure", "btn_cancel"})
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
