#include "app/product/baloot/views/popup/DoubleQuestion.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "engine/base/Errors.h"
#include "engine/nodes/Label.h"
#include "engine/scene/Stage.h"

namespace baloot {

void DoubleQuestion::onEnter()
{
    const Size screen = Stage::get().size();
    panel_ = add(Layout::loadNode("layout/baloot/Node_Baloot_Double.csb"));
    panel_->setPosition(screen.width / 2, screen.height / 2);
    panel_->find<Label>("times")->setText(BalootType::timesText(level_));
    offer(BalootType::doubleKey(level_), "PASS");
    for (int button : {1, 2})
        addClickEventListener(panel_->find("item_" + std::to_string(button)), [this, button] { choose(button); });
    panel_->find("item_1")->needsPause = true; // a tap that was meant for an earlier view must not double the stake
}

void DoubleQuestion::offer(const std::string& first, const std::string& second)
{
    constexpr float kWidth = 180;
    showText(*panel_->find("item_1"), "ttf", first.empty() ? "" : BalootConfigHelp::getTip(first), kWidth);
    showText(*panel_->find("item_2"), "ttf", BalootConfigHelp::getTip(second), kWidth);
}

void DoubleQuestion::choose(int button)
{
    if (isModeAsked_)
        notify(onChosen_, level_, button == 1 ? int(Close) : int(Open));
    else if (button == 2)
        notify(onChosen_, int(NotDoubled), int(NoMode));
    else if (hasModes_)
        askForMode();
    else
        notify(onChosen_, level_, int(NoMode));
}

void DoubleQuestion::askForMode()
{
    constexpr float kTurn = 0.5f;
    if (panel_->actionCount() > 0)
        return;
    panel_->run(sequence(scaleTo(kTurn, 0), call([this] {
                             isModeAsked_ = true;
                             offer("CLOSE", "OPEN");
                         }),
                         scaleTo(kTurn, 1)));
}

} // namespace baloot
