#include "app/product/baloot/views/race/TournamentCup.h"

#include "app/product/baloot/config/BalootConfigHelp.h"
#include "app/product/baloot/views/Animations.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Effects.h"
#include "app/utils/common/ShowText.h"
#include "engine/layout/Puppet.h"

namespace baloot {

void TournamentCup::celebrate(const std::string& prize)
{
    constexpr float kFade = 0.2f, kTurn = 24, kShareWidth = 190, kConfirmWidth = 250;
    stage_->run(fadeIn(kFade));
    stage_->find("rays")->run(forever(rotateBy(kTurn, 360)));
    showGold(prize);
    showText(*stage_, "btn_share", BalootConfigHelp::getTip("SHARE"), kShareWidth);
    showText(*stage_, "btn_sure", BalootConfigHelp::getTip("DETERMING"), kConfirmWidth);
    Node& share = *stage_->find("btn_share");
    addClickEventListener(&share, [this, &share] { share_.share(std::make_unique<Node>(), share); });
    addClickEventListener(stage_->find("btn_sure"), [this] { showList(); });
    drop(*stage_->find("podium"));
}

void TournamentCup::land()
{
    FinalStandings::land();
    stage_->find("coins")->add<Puppet>(animationFile("CupGold"))->play(1);
    Node* gold = stage_->find("gold");
    gold->setVisible(true);
    GlobalPopViewAction(gold);
}

} // namespace baloot
