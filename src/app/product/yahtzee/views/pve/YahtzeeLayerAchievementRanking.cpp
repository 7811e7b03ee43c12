#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementRanking.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/YahtzeeAnimation.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Layout.h"
#include "app/utils/common/ShowText.h"
#include "app/utils/views/common/Dusk.h"
#include "app/utils/views/lobby/PinnedRow.h"
#include "app/utils/views/lobby/Profile.h"
#include "engine/ui/ListView.h"
#include "packages/mvc/AppBase.h"

namespace yahtzee {

void YahtzeeLayerAchievementRanking::onEnter()
{
    constexpr Color kDusk{9, 62, 130};
    fadeDusk(*this, kDusk, 0.9f);
    open("layout/yahtzee/Layer_Yahtzee_Achievement_Ranking.csb");
    say("ttf", "YA_ACHRANK_TITLE", kTitleWidth);
    showText(part("icon_kong"), "ttf", YahtzeeConfigHelp::getTip("YA_ACHRANK_KONG"));
    Node& title = part("bg_top");
    title.add(YahtzeeAnimation::JiFenBangShanAnimation())->setPosition(title.size().width / 2, title.size().height / 2);
    YahtzeeAnimation::twinkle(panel());
    auto& list = part<ListView>("list");
    Node& own = part("rank_my");
    own.setVisible(false);
    std::vector<WaitingFace> faces;
    for (const RoadPlayer& player : players_) {
        if (player.score <= 0)
            continue;
        Node* row = list.add(Layout::loadNode("layout/yahtzee/RoadFriend.csb"));
        showPlayer(*row, player, faces);
        const auto openProfile = [player] {
            Profile::openOf(*AppBase::getRunningScene(), player.playerId, nullptr, kZ,
                            {{"username", player.name}, {"icon", player.icon}, {"country_id", player.country}});
        };
        addClickEventListener(row, openProfile);
        if (player.isMe()) {
            showPlayer(own, player, faces);
            addClickEventListener(&own, openProfile)->swallow = false; // a drag here still scrolls the list
            pinRow(list, *row, own);
        }
    }
    part("icon_kong").setVisible(!list.childCount());
    showFaces(std::move(faces));
}

} // namespace yahtzee
