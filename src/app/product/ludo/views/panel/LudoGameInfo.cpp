#include "app/product/ludo/views/panel/LudoGameInfo.h"

#include "app/product/ludo/views/guide/GuideAnchorTags.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/KW.h"
#include "app/utils/views/guide/GuideController.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/Button.h"

namespace ludo {

namespace {

constexpr float kTextWidth = 150;

} // namespace

LudoGameInfo::LudoGameInfo(const Node& button, bool isTeam, std::function<void()> onRules)
    : TopPanel(button), isTeam_(isTeam), onRules_(std::move(onRules))
{
}

void LudoGameInfo::onEnter()
{
    open(isTeam_ ? "layout/ludo/Node_Ludo_Game_Team_Info.csb" : "layout/ludo/Node_Ludo_Game_Info.csb",
         "pop_up_refresh_0", [] { GuideController::offerStage(RulesHint); });
    show("ttf_1", "VARIATION", kTextWidth);
    show("ttf_2", "TEAM_UP", kTextWidth);
    show("ttf_value_2", "NO", kTextWidth);
    show("btn_rules", "RULES");
    part("btn_rules").setTag(GuideAnchorTags::Rules);
    addClickEventListener(&part("btn_rules"), [this] {
        GuideController::endStage(RulesHint);
        if (onRules_)
            onRules_();
    });
}

void LudoGameInfo::onExit()
{
    GuideController::endStage(RulesHint);
    TopPanel::onExit();
}

void LudoGameInfo::showMode(Mode mode)
{
    switch (mode) {
    case Classic: return show("ttf_value_1", "CLASSIC_LUDO", kTextWidth);
    case Master: return show("ttf_value_1", "KILLER_LUDO", kTextWidth);
    case Quick: return show("ttf_value_1", "FAST_FASTER", kTextWidth);
    }
}

void LudoGameInfo::showColours(const std::vector<std::string>& colours)
{
    for (size_t i = 0; i < colours.size(); ++i) {
        Node& circle = part("c_" + std::to_string(i + 1));
        circle.setVisible(!colours[i].empty());
        GlobalUpdateSpriteFrame(&circle, "ludo_com_cirle_" + colours[i] + ".png");
    }
}

void LudoGameInfo::nameTeams(bool ownIsA)
{
    show("ttf_2", ownIsA ? "TEAM_A" : "TEAM_B", kTextWidth);
    show("ttf_value_2", ownIsA ? "TEAM_B" : "TEAM_A", kTextWidth);
}

} // namespace ludo
