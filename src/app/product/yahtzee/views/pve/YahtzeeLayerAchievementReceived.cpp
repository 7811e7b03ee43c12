#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementReceived.h"

#include "app/MyApp.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/common/YahtzeeAwardAlert.h"
#include "app/utils/common/Clicks.h"
#include "app/utils/common/Placeholders.h"
#include "app/utils/models/UserData.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Progress.h"
#include "engine/nodes/Sprite.h"

namespace yahtzee {

void YahtzeeLayerAchievementReceived::onEnter()
{
    constexpr float kSubtitleWidth = 440;
    open("layout/yahtzee/Layer_Yahtzee_Achievement_Received.csb");
    node_bg = &part("area");
    say("ttf_title_1", "YA_ACH_RECIVED_EMBARK", kTitleWidth);
    say("ttf_title_2", "YA_ACH_RECIVED_PARA", kSubtitleWidth);
    const int score = app->userData->of<Account>().seasonScore;
    part<Label>("ttf_01").setText(std::to_string(score));
    part<Label>("ttf_03").setText(std::to_string(step_.score));
    part<Label>("ttf").setText(fillFormat(YahtzeeConfigHelp::getTip("YA_ACH_RECIVED_GET"), step_.score));
    part<Progress>("bar").setPercent(100 * float(score) / float(step_.score));
    showPrize();
    offer();
}

void YahtzeeLayerAchievementReceived::showPrize() const
{
    constexpr float kPicture = 150;
    showItem(part<Sprite>("icon"), step_.prize, kPicture);
    const ItemCategory category = YahtzeeConfigHelp::getCategory(step_.prize);
    const bool isUnique = category == ItemCategory::Pet || category == ItemCategory::Skin;
    part<Label>("count").setText(isUnique ? "" : "x" + std::to_string(step_.count));
}

void YahtzeeLayerAchievementReceived::offer()
{
    constexpr float kWidth = 290;
    const bool waits = step_.isReached && !step_.isTaken;
    say("btn_received",
        waits             ? "YA_ACH_RECIVED_RECEIVED"
        : step_.isReached ? "YA_ACH_RECIVED_ALREADYRECE"
                          : "YA_ACH_RECIVED_NOTREACH",
        kWidth);
    allowClick(part("btn_received"), waits);
    click("btn_received",
          [this] { Requests::takeAchievement(step_.score, whileAlive(this, [this] { showTaken(); })); });
}

void YahtzeeLayerAchievementReceived::showTaken()
{
    allowClick(part("btn_received"), false);
    onTaken_();
    add(std::make_unique<YahtzeeAwardAlert>(step_.prize, step_.count, true, true), kZ);
}

} // namespace yahtzee
