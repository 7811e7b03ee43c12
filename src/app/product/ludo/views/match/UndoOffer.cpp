#include "app/product/ludo/views/match/UndoOffer.h"

#include "app/MyApp.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/GameUser.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/views/common/BoardPicture.h"
#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

namespace ludo {

namespace {

constexpr float kOfferSeconds = 2, kExplainedSeconds = 4;
constexpr float kPanelSeconds = 5;
constexpr float kPanelMargin = 30;

} // namespace

UndoOffer::UndoOffer(GameUser& room, Node& refresh_cont, Node& pop_up_refresh)
    : room_(room), cont_(refresh_cont), panel_(pop_up_refresh)
{
    Node* back = cont_.find("img_bg");
    cont_.setTag(GuideAnchorTags::Undo); // tags the button together with its price, so that the hint points at both
    ring_ = back->add<TurnRing>("#ludo_com_refresh_bg2.png");
    ring_->setPosition(back->size().width / 2, back->size().height / 2);
    Node* button = cont_.find("btn_refresh");
    addClickEventListener(button, [this] { touch(); });
    addClickEventListener(
        back, [this] { touch(); }, {}, 1);
    button->needsPause = back->needsPause = true; // a second tap must not open the panel over the pieces

    addClickEventListener(panel_.find("exit"), [this] { panel_.setVisible(false); });
    for (const char* name : {"ttf_undo_on", "btn_ck"})
        addClickEventListener(panel_.find(name), [this] { switchOption(); });
    addClickEventListener(&panel_, nullptr, "", 1); // touches on the panel reach nothing below it
    panel_.setVisible(false);
    if (UserData::isArLanguage())
        GlobalViewFlippingPortion(&panel_, {"btn_ck", "btn_ck_yes", "ttf_undo_on", "ttf_undo_left", "ttf_count"});
    setCaptions();
}

// ---- The offer

int UndoOffer::undosLeft() const
{
    const PlayerInfo* me = room_.getMyInfo();
    return me ? std::max(int(room_.undoPrices.size()) - me->undos, 0) : 0;
}

int UndoOffer::price() const
{
    return undosLeft() > 0 ? room_.undoPrices[size_t(room_.getMyInfo()->undos)] : 0;
}

bool UndoOffer::isWanted() const
{
    return undosLeft() > 0 && room_.getMyInfo()->wantsUndo;
}

void UndoOffer::startTurn()
{
    ++turns_;
    isUndone_ = false;
    close();
}

void UndoOffer::open(bool isAutoPlay, std::function<void()> onPassed)
{
    close();
    panel_.setVisible(false); // it would cover the player's pieces
    if (isUndone_ || isAutoPlay || !isWanted())
        return onPassed();
    // No hint in the first turn, where so much else is new, or if the tap that it asks for would only open the store
    if (turns_ > 1 && price() <= app->userData->getDiamonds())
        onHint(UndoHint);
    const bool isExplained = GuideController::shown() && GuideController::current()->currentStage == UndoHint;
    const float seconds = isExplained ? kExplainedSeconds : kOfferSeconds;
    ring_->start(seconds, seconds, nullptr, std::move(onPassed));
}

void UndoOffer::close()
{
    ring_->clear();
}

void UndoOffer::touch()
{
    GuideController::endStage(UndoHint);
    if (room_.awaits<AskUndo>())
        return; // an undo is on its way already, and the panel would cover the board
    if (!ring_->running())
        return togglePanel();
    if (!isWanted())
        return; // the player has switched undos off a moment ago
    if (price() > app->userData->getDiamonds())
        return onTooExpensive();
    isUndone_ = true;
    close();
    onBuy();
}

void UndoOffer::refresh(bool isTurn, bool hasFinished)
{
    cont_.setVisible(!hasFinished);
    for (const char* name : {"ttf_price", "icon"})
        cont_.find(name)->setVisible(isWanted());
    cont_.find("btn_refresh")->setOpacity(isWanted() ? 255 : 0); // without a price it can still be touched
    cont_.find<Label>("ttf_price")->setText(std::to_string(price()));
    const Color color = isTurn && undosLeft() > 0 ? Color::white() : BoardPicture::DUSK;
    cont_.find("btn_refresh")->setColor(color);
    cont_.find("img_bg")->setColor(color);
    showOption();
}

// ---- The panel

void UndoOffer::togglePanel()
{
    hide_.stop();
    panel_.setVisible(!panel_.visible());
    if (!panel_.visible())
        return;
    showOption();
    hide_ = delayCallBack(&panel_, kPanelSeconds, [this] { panel_.setVisible(false); });
    const float right = panel_.toScreen({panel_.size().width, 0}).x + kPanelMargin;
    const float beyond = right - Stage::get().size().width;
    if (beyond <= 0)
        return;
    panel_.setPosition(panel_.position() - Vec2{beyond, 0});
    Node* pointer = panel_.find("side_bar");
    pointer->setPosition(pointer->position() + Vec2{beyond, 0});
}

void UndoOffer::switchOption()
{
    const PlayerInfo* me = room_.getMyInfo();
    if (!me)
        return;
    room_.setUndosWanted(!me->wantsUndo);
    showOption();
    onSwitch();
}

void UndoOffer::showOption()
{
    const PlayerInfo* me = room_.getMyInfo();
    const bool isOn = !me || me->wantsUndo;
    panel_.find("btn_ck_yes")->setVisible(isOn && undosLeft() > 0);
    panel_.find<Label>("ttf_count")->setText(std::to_string(undosLeft()));
    const auto& tip = LudoConfigHelp::getTip;
    showText(panel_, "ttf_title", tip(isOn ? "UNDO_DICE_ROLL" : "UNDO_IS_OPTION_OFF"));
    showText(panel_, "ttf_msg", tip(isOn ? "UNDO_ROLL_MSG" : "YOU_HAVE_DISABLED_UNDO_OPTION"));
}

void UndoOffer::setCaptions()
{
    GlobalLoadLanguageHandle(panel_.find("ttf_undo_left"), "UNDO_LEFT");
    GlobalLoadLanguageHandle(panel_.find("ttf_undo_on"), "UNDO_ON");
    showOption();
}

} // namespace ludo
