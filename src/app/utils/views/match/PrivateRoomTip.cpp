#include "app/utils/views/match/PrivateRoomTip.h"

#include "app/Game.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/common/LightSweep.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/ui/Button.h"

void PrivateRoomTip::onEnter()
{
    panel_ = add(Layout::loadLayer(file_))->find("tip_bg");
    numberHeight_ = panel_->find("text_room")->position().y;
    if (auto* invite = panel_->find<Button>("btn_invite"))
        invite->onClick = [this] {
            Game::current().sounds.play(Game::current().sounds.click);
            notify(onInvite);
        };
    if (auto* start = panel_->find<Button>("btn_start"))
        start->onClick = [this, start] {
            Game::current().sounds.play(Game::current().sounds.click);
            allowClick(*start, false);
            light(nullptr);
            notify(onStart);
        };
}

void PrivateRoomTip::show(const Room& room)
{
    Button* invite = showButton("btn_invite", room.invite);
    Button* start = showButton("btn_start", room.start);
    if (start)
        allowClick(*start, room.isReady);
    light(start && room.isReady ? start : invite);

    const bool hasButton = invite || start;
    showText(*panel_, "text_msg", room.message);
    showNumber(room, hasButton);
}

Button* PrivateRoomTip::showButton(const char* name, const std::string& caption)
{
    constexpr float kCaptionMargin = 60;
    auto* button = panel_->find<Button>(name);
    if (!button)
        return nullptr;
    button->setVisible(!caption.empty());
    showText(*panel_, name, caption, button->size().width - kCaptionMargin);
    return caption.empty() ? nullptr : button;
}

void PrivateRoomTip::light(Button* button)
{
    constexpr float kShadow = 23;
    if (light_ && light_->parent() == button)
        return;
    KW::remove(light_);
    if (button)
        light_ = button->add<LightSweep>(LightSweep::Shape::Button,
                                         Size{button->size().width - kShadow, button->size().height - kShadow});
}

void PrivateRoomTip::showNumber(const Room& room, bool hasButton)
{
    constexpr float kGap = 10, kLower = 20;
    const float height = numberHeight_ - (hasButton ? 0 : kLower);
    auto* caption = panel_->find<Label>("text_room");
    auto* number = panel_->find<Label>("text_code");
    showText(*panel_, "text_room", room.caption);
    if (!number)
        return;
    number->setText(std::to_string(room.number));
    if (caption->parent() != number->parent())
        return;
    const float left = (panel_->size().width - caption->size().width - number->size().width - kGap) / 2;
    Node* first = UserData::isArLanguage() ? number : caption;
    Node* second = first == number ? caption : number;
    first->setPosition(left, height);
    second->setPosition(left + first->size().width + kGap, height);
}
