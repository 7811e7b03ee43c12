#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementGushipu.h"

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/common/LongText.h"
#include "engine/ui/ScrollView.h"

namespace yahtzee {

void YahtzeeLayerAchievementGushipu::onEnter()
{
    open("layout/yahtzee/Layer_Yahtzee_Achievement_Gushipu.csb");
    node_bg = &panel();
    say("title", "YA_GUSHI_TITLE_0" + std::to_string(chapter_));
    const std::string chapter = "YA_GUSHI_JUQING_0" + std::to_string(chapter_) + "_0";
    std::string text;
    for (int i = 1;; ++i) {
        const std::string& paragraph = YahtzeeConfigHelp::getTip(chapter + std::to_string(i));
        if (paragraph.empty())
            break;
        text += (text.empty() ? "" : "\n\n") + paragraph;
    }
    showLongText(part<ScrollView>("scrollView"), "ttf", text);
    part<ScrollView>("scrollView").setBar(false);
}

} // namespace yahtzee
