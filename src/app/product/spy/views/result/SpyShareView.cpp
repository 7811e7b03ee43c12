#include "app/product/spy/views/result/SpyShareView.h"

#include "app/Globals.h"
#include "app/product/spy/config/SpyConfigHelp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/LanguageHandles.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Sprite.h"

namespace spy {

void SpyShareView::onEnter()
{
    constexpr float kStay = 10;
    constexpr float kRewardWidth = 110, kGoldWidth = 170, kTimeWidth = 600;
    const auto& tip = SpyConfigHelp::getTip;
    add(Layout::loadPopup("layout/spy/Layer_Spy_ShareView.csb"));
    find<Sprite>("spy_logo")->setPicture("#spy_hall_logo.png");
    outcome_.show(*this);
    showText(*this, "win_gold", tip("SPY_GAIN_GOLD"), kRewardWidth);
    showText(*this, "gold_nums", outcome_.gold(), kGoldWidth);
    showText(*this, "time_ttf", tip("SPY_TIME_ALL") + " " + serverFormatNumber1(outcome_.seconds()), kTimeWidth);
    run(sequence(wait(kStay), removeSelf()));
}

} // namespace spy
