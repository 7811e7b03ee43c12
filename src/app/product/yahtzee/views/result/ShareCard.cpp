#include "app/product/yahtzee/views/result/ShareCard.h"

#include "app/product/yahtzee/views/result/Outcome.h"
#include "app/utils/common/KW.h"
#include "app/utils/common/Layout.h"

#include <algorithm>

namespace yahtzee {

void ShareCard::onEnter()
{
    add(Layout::loadLayer("layout/yahtzee/Layer_Yahtzee_Result_Share.csb"));
    GlobalAutoSize(find("bg"));
    showOutcome(*this, room_, false);
    showAwards(*find("awards_bg"), room_);
    showAchievements();
}

void ShareCard::showAchievements()
{
    constexpr float kMargin = 66, kPitch = 102;
    const std::vector<int> achievements = room_.result ? room_.result->achievements : std::vector<int>();
    Node& strip = *find("cj_bg");
    float x = kMargin;
    for (int achievement :
         {int(FiveOfAKind), int(LargeStraight), int(SmallStraight), int(FullHouse), ScoreSheet::kBonusAchievement}) {
        Node* badge = strip.find("proud_" + std::to_string(achievement));
        badge->setVisible(std::count(achievements.begin(), achievements.end(), achievement) > 0);
        if (!badge->visible())
            continue;
        badge->setPosition(x, badge->position().y);
        x += kPitch;
    }
    strip.setVisible(x > kMargin);
    strip.setSize({x - kPitch + kMargin, strip.size().height});
}

} // namespace yahtzee
