#include "app/utils/views/lobby/LeaguePrize.h"

#include "app/utils/common/Formats.h"
#include "app/utils/common/JsonValues.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/lobby/LobbyStyle.h"
#include "engine/nodes/Sprite.h"

namespace {

Prize prizeOf(const nlohmann::json& reply)
{
    return {Prize::picture("gems"), "x " + NumberFormatInternational(double(toInteger(reply, "diamonds_add"))),
            LobbyStyle::text("CLAIM")};
}

} // namespace

LeaguePrize::LeaguePrize(nlohmann::json reply) : PrizeBox(prizeOf(reply)), reply_(std::move(reply)) {}

void LeaguePrize::onEnter()
{
    PrizeBox::onEnter();
    constexpr float kRoom = 64, kTextWidth = 300;
    part("stage").setPosition(0, kRoom);
    Node& league = *layout_->add(Layout::loadNode("layout/lobby/LeaguePrize.csb"));
    league.setPosition(layout_->size().width / 2, 244);
    league.find<Sprite>("league_bg")
        ->setPicture("#ludo_rg_rank_grade0" + toText(reply_, "last_ranking_index") + ".png");
    showText(league, "ranking_ttf", LobbyStyle::text("YOUR_LAST_LEAGUE_WAS"), kTextWidth);
    showText(league, "num_ttf", LobbyStyle::text("NO_RANKING") + " " + toText(reply_, "last_ranking"), kTextWidth);
}
