#include "app/utils/views/common/TextInput.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/config/ClientTexts.h"
#include "engine/base/Errors.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Stage.h"
#include "engine/ui/TextField.h"

namespace {

constexpr int kInputZ = 400;
constexpr float kInputTitleWidth = 520;

Ref<TextInput> open_;

} // namespace

void TextInput::show(const std::string& title, const std::string& text, Callback callback, Callback unsent)
{
    hide();
    if (Scene* scene = Stage::get().scene())
        open_ = scene->add(std::make_unique<TextInput>(title, text, std::move(callback), std::move(unsent)), kInputZ);
}

void TextInput::hide()
{
    if (open_)
        open_->remove();
}

void TextInput::onEnter()
{
    Node* view = add(Layout::loadPopup("layout/common/TextInput.csb"));
    auto* panel = view->find<NineSlice>("bg");
    panel->setPicture("#kit_panel_" + Game::current().name + ".png");
    node_bg = panel;
    showText(*panel, "title", title_, kInputTitleWidth);
    letTouchesThrough();
    auto* field = view->find<TextField>("input");
    field->setText(text_);
    field->onReturn = [this, field] { send(*field); };
    showText(*view, "btn_sure", clientTexts.get("CONFIRM"));
    addClickEventListener(view->find("btn_sure"), [this, field] { send(*field); });
    field->beginEditing();
    whenLeft([this, field] { notify(unsent_, field->text()); });
}

void TextInput::send(TextField& field)
{
    const std::string text = field.text();
    if (isBlank(text))
        return field.beginEditing();
    unsent_ = nullptr;
    remove();
    callback_(text);
}
