#include "app/product/guess/views/match/StageBar.h"

#include "app/product/guess/common/Fit.h"
#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"

#include <algorithm>

namespace guess {

namespace {

constexpr TextSizes kTextSizes{32, 23};
constexpr float kBesideText = 165;
constexpr float kCrayonRests = 8;

} // namespace

void StageBar::onEnter()
{
    clock_.emplace(part<Label>("remaining_time"));
    every(0, [this] { showTime(); });
    GameEvent::addEventListener(GameEvent::EVENT_CHANGE_LANGUAGE, *this, [this](const Event&) {
        if (!key_.empty())
            say(key_);
    });
}

void StageBar::beginStage(const std::string& key)
{
    say(key);
    start(room_.operatorStageLeftTime, room_.operatorStageSumTime);
}

void StageBar::say(const std::string& key)
{
    show(GuessConfigHelp::getTip(key));
    key_ = key;
}

void StageBar::show(const std::string& text)
{
    key_.clear();
    showText(*layout_, "ttf_tishi", text);
    fitInTwoLines(part<Label>("ttf_tishi"), part("bg_show").size().width - kBesideText, kTextSizes);
}

void StageBar::start(double left, double full)
{
    if (left <= 0)
        return;
    full_ = std::max(left, full);
    clock_->start(left - room_.queue.waited());
}

void StageBar::showTime()
{
    const double left = clock_->left();
    const float width = left > 0 ? float(1 - left / full_) * layout_->size().width : 0;
    Node &bar = part("bar_daojishi"), &crayon = part("bar_crayon");
    bar.setVisible(left > 0);
    bar.setSize({width, bar.size().height});
    const float tip = std::max(width, kCrayonRests);
    crayon.setPosition(UserData::isArLanguage() ? layout_->size().width - tip : tip, crayon.position().y);
}

} // namespace guess
