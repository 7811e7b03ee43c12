#include "app/utils/views/common/Toast.h"

#include "app/utils/common/Layout.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace {

/// Long enough to be read. A Chinese character, of three bytes, says as much as three letters.
float timeToRead(const std::string& text)
{
    int letters = 0;
    for (const unsigned char byte : text)
        if ((byte & 0xc0) != 0x80) // where one begins
            letters += byte < 0xe0 ? 1 : 3;
    return std::clamp(0.5f + 0.05f * float(letters), 0.7f, 4.0f);
}

} // namespace

void Toast::onEnter()
{
    constexpr float kWidest = 0.85f; // of the screen
    constexpr float kShort = 0.7f;   // what comes next does not wait for slow readers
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

/// It rises, unless an earlier one still stands above it.
void Toast::go()
{
    const float way = standing().front() == this ? 200 : 0;
    panel_->run(sequence(together(moveBy(0.6f, {0, way}), fadeOut(0.5f)), call([this] {
                             notify(onGone_);
                             remove();
                         })));
}

/// The earliest first.
std::vector<Toast*> Toast::standing() const
{
    std::vector<Toast*> toasts;
    for (Node* node : parent()->children())
        if (auto* toast = dynamic_cast<Toast*>(node); toast && toast->panel_)
            toasts.push_back(toast);
    return toasts;
}

/// What says the same gives its place away, unless somebody waits for its end.
void Toast::replaceEqual() const
{
    for (Toast* other : standing())
        if (other != this && other->text_ == text_ && !other->onGone_)
            other->remove();
}

/// The last one stands in the middle, and each other one above the next.
void Toast::stack() const
{
    constexpr float kGap = 14;
    const std::vector<Toast*> toasts = standing();
    float free = 0; // from here on
    for (auto it = toasts.rbegin(); it != toasts.rend(); ++it) {
        const float half = (*it)->panel_->size().height / 2;
        const float middle = free > 0 ? free + half : 0;
        (*it)->setPosition(0, middle);
        free = middle + half + kGap;
    }
}
