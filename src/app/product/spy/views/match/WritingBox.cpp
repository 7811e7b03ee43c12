#include "app/product/spy/views/match/WritingBox.h"

#include "app/Platform.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/TextTools.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/scene/Stage.h"

#include <utility>

namespace spy {

namespace {

/// Seconds from closing the box until it can open unasked. A tie is announced in between.
constexpr double kStillTyping = 2;
/// The keys of the titles that the box shows, in the order of WritingBox::Use. The panel with the player's word says
/// more.
constexpr const char* kTitles[] = {"", "SPY_WRITE_CHAT", "SPY_DESCRIPT", "SPY_WRITE_GUESS"};

void complain(const std::string& text)
{
    constexpr int kOverBox = 401;
    AlertView::toast(text, kOverBox);
}

} // namespace

void WritingBox::open(Use use, Send send, const std::string& text, const std::string& title)
{
    close();
    const auto answered = [this, use, send = std::move(send), box = ++opened_](const std::string& text) {
        if (use_ && box == opened_)
            return take(text, send);
        drafts_[use] = text;
        complain(SpyConfigHelp::getTip("SPY_NOT_SENT"));
    };
    const auto unsent = [this, use, box = opened_](const std::string& text) {
        drafts_[use] = text;
        if (box == opened_)
            setUse(Nothing);
    };
    drafts_[use].clear();
    Platform::showInput(text, whileAlive(&scene_, answered),
                        title.empty() ? SpyConfigHelp::getTip(kTitles[use]) : title, whileAlive(&scene_, unsent));
    setUse(use);
}

void WritingBox::take(const std::string& text, const Send& send)
{
    const Use use = use_;
    setUse(Nothing);
    const std::string mistake = isBlank(text) ? "" : send(text); // blanks alone say nothing
    if (mistake.empty())
        return;
    open(use, send, text, mistake); // the title says what is wrong while the player mends the text
    complain(mistake);
}

void WritingBox::close()
{
    if (use_)
        mayOpen_ = Stage::get().time() + kStillTyping;
    Platform::hideInput();
    setUse(Nothing);
}

bool WritingBox::hasJustClosed() const
{
    return Stage::get().time() < mayOpen_;
}

void WritingBox::setUse(Use use)
{
    if (std::exchange(use_, use) != use)
        onChange_();
}

} // namespace spy
