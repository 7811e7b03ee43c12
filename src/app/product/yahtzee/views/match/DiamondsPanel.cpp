#include "app/product/yahtzee/views/match/DiamondsPanel.h"

#include "app/MyApp.h"
#include "app/utils/common/Formats.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"

#include <utility>

namespace yahtzee {

DiamondsPanel::DiamondsPanel(Node& layout) : layout_(layout), panel_(*layout.find("diamonds_bg"))
{
    show();
    GameEvent::addEventListener(GameEvent::EVENT_UPDATE_DIAMONDS, panel_, [this](const Event&) { show(); });
}

void DiamondsPanel::show() const
{
    panel_.find<Label>("label_diamonds")->setText(NumberFormatInternational(double(app->userData->getDiamonds())));
}

void DiamondsPanel::open(bool isOpen)
{
    constexpr float kFromRight = 125, kHidden = 250;
    if (std::exchange(isOpen_, isOpen) == isOpen)
        return;
    panel_.stopActions();
    const float x = layout_.size().width + (isOpen ? -kFromRight : kHidden);
    panel_.run(ease(isOpen ? Ease::ElasticOut : Ease::ElasticIn, moveTo(1, {x, panel_.position().y})));
}

} // namespace yahtzee
