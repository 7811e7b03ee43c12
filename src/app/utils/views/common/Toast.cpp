#include "app/utils/views/common/Toast.h"

#include "app/utils/common/Layout.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

/// The seconds that it takes to read a text. A Chinese character, of three bytes, says as much as three letters.
float timeToRead(const std::string& text)
{
    int letters = 0;
    for (const unsigned char byte : text)
        if ((byte & 0xc0) != 0x80) // where a character begins
            letters += byte < 0xe0 ? 1 : 3;
    return std::clamp(0.5f + 0.05f * float(letters), 0.7f, 4.0f);
}

} // namespace

void Toast::onEnter()
{
    constexpr float kWidest = 0.85f;
    constexpr float kShort = 0.7f; // seconds for which a toast shows if something waits for its end
    Node* panel = add(Layout::loadLayer("layout/ludo/Layer_Alert_Action.csb"))->find("bg");
    panel_ = panel;
    auto* text = panel->find<Label>("ttf_content");
    text->setText(text_);
    replaceEqual();
    fitToScreen([this, panel, text] {
        text->setBox({});
        if (const float widest = Stage::get().size().width * kWidest; text->size().width > widest)
            text->setBox({widest, 0});
        panel->setSize({text->size().width + 60, text->size().height + 36});
        text->setPosition(panel->size().width / 2, panel->size().height / 2);
        stack();
    });

    panel->setCascadesOpacity(true);
    panel->setOpacity(0);
    panel->setScale(0.1f);
    panel->run(sequence(ease(Ease::BounceInOut, together(scaleTo(0.1f, 1), fadeIn(0.1f))),
                        wait(onGone_ ? kShort : timeToRead(text_)), call([this] { go(); })));
}

void Toast::go()
{
    const float way = standing().front() == this ? 200 : 0;
    panel_->run(sequence(together(moveBy(0.6f, {0, way}), fadeOut(0.5f)), call([this] {
                             notify(onGone_);
                             remove();
                         })));
}

std::vector<Toast*> Toast::standing() const
{
    std::vector<Toast*> toasts;
    for (Node* node : parent()->children())
        if (auto* toast = dynamic_cast<Toast*>(node); toast && toast->panel_)
            toasts.push_back(toast);
    return toasts;
}

void Toast::replaceEqual() const
{
    for (Toast* other : standing())
        if (other != this && other->text_ == text_ && !other->onGone_)
            other->remove();
}

/// Places the last toast in the middle, and the others above it.
void Toast::stack() const
{
    constexpr float kGap = 14;
    const std::vector<Toast*> toasts = standing();
    float free = 0; // the height above which no toast lies yet
    for (auto it = toasts.rbegin(); it != toasts.rend(); ++it) {
        const float half = (*it)->panel_->size().height / 2;
        const float middle = free > 0 ? free + half : 0;
        (*it)->setPosition(0, middle);
        free = middle + half + kGap;
    }
}
