#include "app/utils/views/lobby/CodePopup.h"

#include "app/utils/common/Ink.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/LanguageHandles.h"
#include "engine/base/Errors.h"
#include "engine/ui/TextField.h"

namespace {

constexpr int kDigits = 6;
constexpr float kCodeTextSize = 44, kHintSize = 28;
constexpr float kMargin = 24;
constexpr float kTitleWidth = 540, kButtonWidth = 240;
constexpr Color kHint{138, 118, 196};

} // namespace

void CodePopup::onEnter()
{
    open(LobbyStyle::layout("Code"), "Alert_Exit_Game", "btn_exit");
    say("ttf_title", title_, kTitleWidth);
    say("ttf_disc", "");
    say("btn_sure", "JOIN", kButtonWidth);
    click("btn_sure", [this] { notify(onCode_, field_->text()); });
    addField();
}

void CodePopup::addField()
{
    const Size room = part("edix_bg").size();
    field_ = part("edix_bg").add<TextField>(Size{room.width - 2 * kMargin, room.height});
    field_->setName("code");
    field_->setPosition(room.width / 2, room.height / 2);
    field_->setNumeric(true);
    field_->setMaxLength(kDigits);
    field_->setTextSize(kCodeTextSize);
    field_->setTextColor(kInk);
    field_->setPlaceholderSize(kHintSize);
    field_->setPlaceholderColor(kHint);
    GlobalLanguageHandle(field_, LobbyStyle::text(style_.hint), true);
    GlobalEditboxAlignHandle(field_);
    field_->onChanged = [this] {
        if (!style_.beginsWithZero && !field_->text().empty() && toInteger(field_->text()) == 0)
            field_->setText("");
    };
    field_->onReturn = [this] { notify(onCode_, field_->text()); };
    field_->beginEditing();
}
