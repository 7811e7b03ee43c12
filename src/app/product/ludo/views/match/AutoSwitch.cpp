#include "app/product/ludo/views/match/AutoSwitch.h"

#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/common/Pointer.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/CheckBox.h"

namespace ludo {

AutoSwitch::AutoSwitch(Node& panel, std::function<void()> onPlayMyself) : panel_(panel)
{
    auto* box = panel.find<CheckBox>("btn_ck");
    spinner_ = panel.add<Sprite>("#ludo_com_ck_progress.png");
    spinner_->setPosition(box->position());
    spinner_->setVisible(false);
    spinner_->run(forever(rotateBy(1, 360)));
    bob(*panel.find("side_bar"), 10);
    auto ask = [this, onPlayMyself] {
        spinner_->setVisible(true);
        onPlayMyself();
    };
    box->onChange = [ask](bool) { ask(); };
    addClickEventListener(&panel, [box, ask] {
        box->setTicked(!box->ticked());
        ask();
    });
    setCaptions();
}

void AutoSwitch::set(bool isAutoPlay)
{
    panel_.find<CheckBox>("btn_ck")->setTicked(isAutoPlay);
    spinner_->setVisible(false);
}

void AutoSwitch::setCaptions()
{
    showText(panel_, "ttf", LudoConfigHelp::getTip("AUTO"));
}

} // namespace ludo
