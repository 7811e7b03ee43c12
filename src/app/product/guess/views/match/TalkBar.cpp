#include "app/product/guess/views/match/TalkBar.h"

#include "app/product/guess/common/Fit.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Ink.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TalkButton.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/base/Errors.h"
#include "engine/nodes/ColorLayer.h"
#include "engine/nodes/NineSlice.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"

namespace guess {

namespace {

constexpr size_t kLongest = 50; // characters
/// The width of the counter at the end of the field.
constexpr float kCounter = 56;
/// The pointer to the field, and how far it stands above the lower edge of the screen.
constexpr float kPointerHeight = 46, kPointerAt = 86, kAroundWords = 92;
/// The caret, which blinks in the empty field until the player writes.
constexpr Size kCaret{3, 34};
constexpr float kBesideCaret = 15, kBlink = 0.5f;
constexpr Color kGrey{127, 127, 127}, kPointer{135, 89, 42};

} // namespace

void TalkBar::onEnter()
{
    addField();
    addClickEventListener(&part("btn_send"), [this] { sendAndGoOn(); });
    addClickEventListener(&part("img_voice_bg"), [this] {
        if (isOpen_)
            showVoice(true);
    });
    addClickEventListener(&part("img_word_bg"), [this] { showVoice(false); });
    part<Button>("btn_voice_an").onPhase = GlobalSoundClickHandle;
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) {
        field_->setText("");
        showTexts();
        if (pointer_)
            askForGuess();
    });
    showTexts();
    onChanged();
}

void TalkBar::addField()
{
    Node& place = part("input_bg");
    field_ = place.add<TextField>();
    caret_ = field_->add<ColorLayer>(kInk, 255, kCaret);
    caret_->run(forever(sequence(fadeTo(kBlink, 0), fadeTo(kBlink, 255))));
    place.fitToScreen([this, &place] {
        field_->setSize({place.size().width - kCounter, place.size().height});
        placeField();
    });
    field_->setTextSize(30);
    field_->setTextColor(kInk);
    field_->setPlaceholderSize(24);
    field_->setPlaceholderColor(kGrey);
    field_->setMaxLength(kLongest);
    field_->setRow(part("input_text_bg"));
    field_->onBegan = [this] {
        hasFoundField_ = true;
        if (std::exchange(isOld_, false))
            field_->selectAll(); // the first letter replaces the old text
        removePointer();
        onChanged();
    };
    field_->onEnded = [this] { onChanged(); };
    field_->onChanged = [this] { onChanged(); };
    field_->onReturn = [this] { sendAndGoOn(); };
}

void TalkBar::placeField()
{
    const Size place = part("input_bg").size();
    const float fromStart = field_->size().width / 2;
    const bool isFromRight = UserData::isArLanguage();
    field_->setPosition(isFromRight ? place.width - fromStart : fromStart, place.height / 2);
    const float caretAt = isFromRight ? field_->size().width - kBesideCaret - kCaret.width : kBesideCaret;
    caret_->setPosition(caretAt, (place.height - kCaret.height) / 2);
}

void TalkBar::showTexts()
{
    placeField();
    field_->setPlaceholder(GuessConfigHelp::getTip("GUESS_TIP6"));
    GlobalEditboxAlignHandle(field_);
    showText(*layout_, "btn_send", GuessConfigHelp::getTip("GUESS_SEND"));
    showText(*layout_, "btn_voice_an", GuessConfigHelp::getTip("GUESS_YUYIN"));
    showProhibition();
}

void TalkBar::showProhibition()
{
    showText(*layout_, "text_prohibit", GuessConfigHelp::getTip("GUESS_NOT_CHAT"));
    fitInTwoLines(part<Label>("text_prohibit"), part("voice_prohibit").size().width - 30, {26, 21});
}

void TalkBar::onChanged()
{
    const int length = utfstrlen(field_->text());
    part<Label>("text_zs").setText(std::to_string(length) + "/" + std::to_string(kLongest));
    allowClick(part("btn_send"), isOpen_ && length > 0);
    caret_->setVisible(length == 0 && !field_->editing());
}

void TalkBar::send()
{
    std::string text = field_->text();
    text.erase(0, text.find_first_not_of(' ')); // keyboards put a blank before a swiped word
    text.erase(text.find_last_not_of(' ') + 1);
    if (text.empty() || !isOpen_)
        return;
    field_->setText("");
    notify(onSent_, text);
}

void TalkBar::sendAndGoOn()
{
    send();
    field_->beginEditing();
}

void TalkBar::setOpen(bool open, bool isAlone)
{
    part("text_prohibit").setVisible(!open && !isAlone);
    if (std::exchange(isOpen_, open) == open)
        return;
    showVoice(false);
    part("input_bg").setVisible(open);
    part("voice_prohibit").setVisible(!open);
    part("img_voice_bg").setGrey(!open);
    part("img_voice").setGrey(!open);
    if (!open) {
        field_->endEditing(); // keeps an unsent text, so that the player can go on with it
        removePointer();
        GlobalSoundClickHandle(TouchPhase::Cancel);
    }
    onChanged();
}

void TalkBar::showVoice(bool voice)
{
    if (voice) {
        field_->endEditing();
        removePointer();
    }
    part("input_text_bg").setVisible(!voice);
    part("input_voice_bg").setVisible(voice);
}

void TalkBar::askForGuess(bool isNewDrawing)
{
    showVoice(false);
    removePointer();
    if (isNewDrawing)
        isOld_ = !field_->editing();
    if (hasFoundField_)
        return;
    Node& row = part("input_text_bg");
    auto* pointer = row.add<NineSlice>("#draw_hall_chat_bg.png");
    auto* words = pointer->add<Label>("", 30);
    words->setColor(kPointer);
    GlobalLanguageHandle(words, "GUESS_TIP7", false, true);
    pointer->setSize({words->size().width + kAroundWords, kPointerHeight});
    pointer->setAnchor({0.5f, 0});
    pointer->fitToScreen([pointer, &row] { pointer->setPosition(row.size().width * 0.45f, kPointerAt); });
    words->setPosition(words->size().width / 2 + 22, kPointerHeight / 2 + 2);
    auto* finger = pointer->add<Sprite>("#guess_finger.png");
    finger->setScale(0.7f);
    finger->setPosition(pointer->size().width - 38, -2);
    finger->run(forever(sequence(moveBy(0.5f, {0, 40}), moveBy(0.5f, {0, -40}))));
    pointer_ = pointer;
    placeChat();
}

void TalkBar::removePointer()
{
    if (!pointer_)
        return;
    KW::remove(pointer_);
    placeChat();
}

void TalkBar::setTop(float top)
{
    Node& ground = part("bg_talk");
    ground.setSize({ground.size().width, top});
    placeChat();
}

/// Ends the chat above the pointer to the field, if that shows.
void TalkBar::placeChat()
{
    const Size place = part("bg_chat").size();
    const float foot = pointer_ ? kPointerHeight : 0;
    chat_.setSize({place.width, place.height - foot});
    chat_.setPosition(place.width / 2, (place.height + foot) / 2);
    chat_.scrollToBottom();
}

} // namespace guess
