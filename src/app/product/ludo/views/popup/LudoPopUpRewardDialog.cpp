#include "app/product/ludo/views/popup/LudoPopUpRewardDialog.h"

#include "app/product/ludo/views/common/GameAnimation.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Sprite.h"

namespace ludo {

void LudoPopUpRewardDialog::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("Reward"), "bg", "btn_sure");
    GameAnimation::cartoon(&part("animation"), "ludo_jiesuan", [](Puppet& lights) {
        constexpr float kSize = 0.9f, kSpeed = 0.8f;
        lights.setScale(kSize);
        lights.setSpeed(kSpeed);
    });
    const bool isGold = gold_ > 0;
    showText(panel(), "ttf_gold", "+" + std::to_string(isGold ? gold_ : diamonds_));
    if (!isGold)
        part<Sprite>("gold").setPicture("#lobby_gem.png");
    say("btn_sure", "OK");
}

void LudoPopUpRewardDialog::onCross()
{
    remove();
    onClickHandle(1);
}

} // namespace ludo
