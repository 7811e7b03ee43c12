#include "app/product/baloot/views/hall/PrivateTable.h"

#include "app/Call.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/views/hall/CodePad.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/lobby/AnteStepper.h"
#include "app/utils/views/lobby/Shortage.h"
#include "engine/io/Preferences.h"

namespace baloot {

namespace {

/// The preference that keeps the player's last stake: its number in the list, from 1 on.
constexpr const char* kLastStake = "BalootCreateIdx";

} // namespace

void PrivateTable::onEnter()
{
    open("layout/baloot/Layer_Baloot_Create_Table.csb");
    panel().parent()->find("festive")->setVisible(app->userData->getIsCorban());
    say("ttf_title", "PLAY_WITH_FRIENDS", kTitleWidth);
    say("ttf_choose", "CHOOSE_BET");
    showText(part("btn_create"), "ttf", LobbyStyle::text("CREATE_TABLE"), 360);
    say("bottom_ttf", "HAVE_A_TABLE_CODE", 260);
    showText(part("btn_join"), "ttf", LobbyStyle::text("JOIN"), 140);
    click("btn_create", [this] { create(); });
    click("btn_join", [this] { add(std::make_unique<CodePad>(), kZ); });

    std::vector<long long> stakes = AnteStepper::antesOf(hall_.ante_config, app->userData->getLevel());
    if (stakes.empty())
        stakes = BalootType::privateStakes();
    stake_ = part("add_bg").add<AnteStepper>(std::move(stakes), int(Preferences::number(kLastStake, 1)));
}

/// Closes the view. If the player has come for a battle with friends, gives the battle up, since it needs a table.
void PrivateTable::onCross()
{
    Call::giveUpBattle();
    remove();
}

void PrivateTable::create()
{
    Preferences::setNumber(kLastStake, stake_->step());
    if (app->userData->getGold() < stake_->ante())
        Shortage::open(*this);
    else
        HttpRpcCode::rpcJoinRoom(hall_.hid, stake_->ante(), hall_.hall_type, std::nullopt,
                                 whileAlive(this, [this] { remove(); }));
}

} // namespace baloot
