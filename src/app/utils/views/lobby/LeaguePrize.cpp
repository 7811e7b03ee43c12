#include "app/utils/views/lobby/LeaguePrize.h"

#include "app/utils/common/Formats.h"
#include "app/utils/common/Numbers.h"
#include "app/utils/common/ShowText.h"
#include "engine/nodes/Sprite.h"

void LeaguePrize::onEnter()
{
    LobbyPopup::open(LobbyStyle::layout("LeaguePrize"), "bg", "btn_sure");
    part<Sprite>("league_bg").setPicture("#ludo_rg_rank_grade0" + toText(prize_, "last_ranking_index") + ".png");
    say("ranking_ttf", "YOUR_LAST_LEAGUE_WAS");
    showText(panel(), "num_ttf", LobbyStyle::text("NO_RANKING") + " " + toText(prize_, "last_ranking"));
    showText(panel(), "rewards_ttf", "x " + NumberFormatInternational(double(toInteger(prize_, "diamonds_add"))));
    showText(part("btn_sure"), "ttf", LobbyStyle::text(LobbyStyle::current().league.claim));
}

void LeaguePrize::onCross()
{
    remove();
    onClickHandle(1);
}
