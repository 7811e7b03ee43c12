#include "app/utils/views/lobby/SpeedTip.h"

#include "app/MyApp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/base/Errors.h"

namespace {

constexpr float kLife = 5;
constexpr long long kHour = 3600, kDay = 24 * kHour;

std::string textFor(long long left)
{
    if (left <= 0)
        return LobbyStyle::text("XP_BOOSTER_INACTIVE");
    const std::string intro = LobbyStyle::text("NOW_YOU_WILL_GOT_XPX4");
    if (left < kHour)
        return intro + serverFormatNumber1(left);
    const std::string days = left < kDay ? "" : std::to_string(left / kDay) + LobbyStyle::text("DAYS");
    return intro + "\n" + days + serverFormatNumber1(left % kDay);
}

} // namespace

SpeedTip::SpeedTip(const Node& sign, std::function<void()> onStore) : sign_(&sign), onStore_(std::move(onStore)) {}

void SpeedTip::onEnter()
{
    Node* tip = add(Layout::loadNode("layout/lobby/SpeedTip.csb"));
    tip->fitToScreen([this, tip] {
        if (sign_)
            tip->setPosition(sign_->toScreen({sign_->size().width / 2, 0}));
    });
    panel_ = tip->find("bg");
    node_bg = panel_;
    Function_FadeOutIn(tip);

    showText(*panel_, "btn_sure", LobbyStyle::text("INFO"));
    addClickEventListener(panel_->find("btn_sure"), [this] {
        remove();
        notify(onStore_);
    });
    run(sequence(wait(kLife), removeSelf()));
    showTime();
    GameEvent::addEventListener(GameEvent::UPDATE_SERVERTIME, *this, [this](const Event&) { showTime(); });
}

void SpeedTip::showTime() const
{
    const long long left = app->userData->getLeftBuffTime();
    Node* text = panel_->find("ttf");
    Node* button = panel_->find("btn_sure");
    showText(*panel_, "ttf", textFor(left));
    button->setVisible(left <= 0);
    text->setPosition(text->position().x, panel_->size().height * (left > 0 ? 0.5f : 0.68f));
}

void SpeedTip::onTouchBeganHandle(bool inside)
{
    if (!inside)
        remove();
}
