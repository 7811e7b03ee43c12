#include "app/utils/views/gift/InputGiftNumsViewBase.h"

#include "app/utils/common/Clicks.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/gift/GiftStyle.h"
#include "engine/ui/TextField.h"

namespace {

constexpr int kDigits = 4;
constexpr float kInputTitleWidth = 330;
constexpr float kInputCaptionWidth = 170;
constexpr float kPlaceholderWidth = 360;

} // namespace

InputGiftNumsViewBase::InputGiftNumsViewBase(std::function<void(int)> callback, int usual)
    : callback_(std::move(callback)), usual_(usual)
{
}

/// In the layouts, "btn_cancle" is the button that confirms, and "btn_determine" the one that cancels.
void InputGiftNumsViewBase::onEnter()
{
    const GiftStyle& style = GiftStyle::current();
    Node* panel = add(Layout::loadPopup(style.input))->find("bg");
    node_bg = panel;
    showText(*panel, "ttf", style.text(style.otherNumber), kInputTitleWidth);
    showText(*panel, "btn_cancle", style.text("CONFIRM"), kInputCaptionWidth);
    showText(*panel, "btn_determine", style.text(style.cancel), kInputCaptionWidth);

    edit_ttf_ = panel->find<TextField>("input_bg");
    edit_ttf_->setNumeric(true);
    edit_ttf_->setMaxLength(kDigits);
    GlobalLanguageHandle(edit_ttf_, style.text(style.typeNumber), true);
    GlobalEditboxAlignHandle(edit_ttf_);
    edit_ttf_->onChanged = [this] { onChanged(); };
    addClickEventListener(panel->find("btn_cancle"), [this] { onCancleClickHandle(); });
    addClickEventListener(panel->find("btn_determine"), [this] { onClose(); });
}

/// Takes in what the player types. If they empty the field, the last number stays.
void InputGiftNumsViewBase::onChanged()
{
    if (edit_ttf_->text().empty())
        return;
    nums_ = int(toInteger(edit_ttf_->text()));
    if (nums_ > 0)
        return;
    nums_ = usual_;
    edit_ttf_->setText("");
}

void InputGiftNumsViewBase::onCancleClickHandle()
{
    if (!callback_)
        return;
    callback_(nums_);
    onClose();
}
