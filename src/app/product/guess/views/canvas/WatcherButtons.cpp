#include "app/product/guess/views/canvas/WatcherButtons.h"

#include "app/product/guess/config/GuessConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/views/common/AlertView.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"

namespace guess {

namespace {

constexpr float kGiftRest = 2, kPictureRest = 3; // seconds

void say(const char* key)
{
    AlertView::toast(GuessConfigHelp::getTip(key));
}

} // namespace

void restButton(Node& button, float seconds)
{
    button.isClickable = false;
    delayCallBack(&button, seconds, [&button] { button.isClickable = true; });
}

void WatcherButtons::onEnter()
{
    Node &flower = *layout_.find("btn_flowers"), &egg = *layout_.find("btn_dan");
    flower.find<Label>("text_num")->setText(std::to_string(GuessConfigHelp::getGiftConfig().front().gold));
    addClickEventListener(&flower, [this, &flower] {
        restButton(flower, kGiftRest);
        notify(actions_.giveFlower);
    });
    addClickEventListener(&egg, [this, &egg] {
        restButton(egg, kGiftRest);
        notify(actions_.throwEgg);
    });
    addClickEventListener(layout_.find("btn_save"), [this] { handOver(actions_.save, "GUESS_TIP14"); });
    addClickEventListener(layout_.find("btn_zf"), [this] { handOver(actions_.share, "GUESS_TIP15"); });
}

void WatcherButtons::handOver(const std::function<void()>& action, const char* tooEarly)
{
    if (room_.getPhase() != Phase::Drawing || room_.picture.operations().empty())
        return say(tooEarly);
    if (std::exchange(isBusy_, true))
        return say("GUESS_ERROR_OPTION");
    delayCallBack(this, kPictureRest, [this] { isBusy_ = false; });
    notify(action);
}

} // namespace guess
