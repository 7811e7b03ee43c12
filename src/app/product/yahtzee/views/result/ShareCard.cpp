#include "app/product/yahtzee/views/result/ShareCard.h"

#include "app/product/yahtzee/views/result/Outcome.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"

#include <algorithm>

namespace yahtzee {

void ShareCard::onEnter()
{
    add(Layout::loadScene("layout/yahtzee/Layer_Yahtzee_Result_Share.csb"));
    GlobalAutoSize(find("bg"));
    showOutcome(*this, room_, false);
    showAwards(*find("awards_bg"), room_);
    showAchievements();
}

/// Side by side from the left, the best first.
void ShareCard::showAchievements()
{
    const std::vector<int> achievements = room_.result ? room_.result->achievements : std::vector<int>();
    Node& strip = *find("cj_bg");
    strip.setVisible(!achievements.empty());
    std::vector<Node*> badges;
    std::vector<Vec2> places;
    for (int achievement :
         {int(FiveOfAKind), int(LargeStraight), int(SmallStraight), int(FullHouse), ScoreSheet::kBonusAchievement}) {
        Node* badge = strip.find("proud_" + std::to_string(achievement));
        places.push_back(badge->position());
        badge->setVisible(std::count(achievements.begin(), achievements.end(), achievement) > 0);
        if (badge->visible())
            badges.push_back(badge);
    }
    for (size_t i = 0; i < badges.size(); ++i)
        badges[i]->setPosition(places[i]);
}

} // namespace yahtzee
