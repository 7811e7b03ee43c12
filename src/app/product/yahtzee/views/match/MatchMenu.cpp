#include "app/product/yahtzee/views/match/MatchMenu.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/lobby/Rules.h"
#include "engine/base/Errors.h"

namespace yahtzee {

namespace {

constexpr float kMenuCaption = 210;
constexpr int kHelpZ = 100;

} // namespace

MatchMenu::MatchMenu(Node& panel, std::function<void()> onSettings) : onSettings_(std::move(onSettings))
{
    node_bg = &panel;
}

void MatchMenu::onEnter()
{
    node_bg->setVisible(true);
    showText(*node_bg, "text_setting", YahtzeeConfigHelp::getTip("SETTINGS"), kMenuCaption);
    showText(*node_bg, "text_help", YahtzeeConfigHelp::getTip("HELP"), kMenuCaption);
    // The panel outlives this view, so these listeners have to end with the view.
    const auto listen = [this](const char* name, std::function<void()> choose) {
        const TouchListenerPtr listener = addClickEventListener(node_bg->find(name), [this, choose] {
            choose();
            remove();
        });
        whenLeft([listener] { listener->remove(); });
    };
    listen("btn_setting", [this] { notify(onSettings_); });
    listen("btn_help", [this] { Rules::open(*parent(), 1, kHelpZ); });
}

void MatchMenu::onExit()
{
    if (node_bg)
        node_bg->setVisible(false);
}

} // namespace yahtzee
