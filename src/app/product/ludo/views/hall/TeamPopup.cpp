#include "app/product/ludo/views/hall/TeamPopup.h"

#include "app/MyApp.h"
#include "app/product/ludo/views/hall/Festival.h"
#include "app/product/ludo/views/hall/SetupPopup.h"
#include "app/product/ludo/views/hall/TeamPage.h"
#include "app/utils/models/UserData.h"
#include "app/utils/views/lobby/Rules.h"

namespace ludo {

void TeamPopup::onEnter()
{
    open("layout/ludo/Layer_Ludo_Team.csb", "bg", "btn_exit");
    click("btn_help", [this] { Rules::open(*this, SetupPopup::kTeamRules); });
    if (app->userData->getIsCorban()) {
        decorateSetup(panel());
        decorateTeam(panel());
    }
    page_ = panel().add<TeamPage>(*this, team_);
}

void TeamPopup::onCross()
{
    page_->leave();
}

} // namespace ludo
