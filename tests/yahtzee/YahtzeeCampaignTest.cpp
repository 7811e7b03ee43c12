#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/product/yahtzee/model/RoomKind.h"
#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/guaguaka/Foil.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaPlayLayer.h"
#include "app/product/yahtzee/views/package/YahtzeePackageLayer.h"
#include "app/product/yahtzee/views/pve/SeasonClock.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievement.h"
#include "app/product/yahtzee/views/pve/YahtzeePVEDevilLayer.h"
#include "app/product/yahtzee/views/pve/YahtzeePVELayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeBuyLayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeShopBigLayer.h"
#include "app/utils/views/lobby/Shortage.h"
#include "server/lobby/Season.h"
#include "support/DiceHallTest.h"

namespace yahtzee {

namespace {

class YahtzeeCampaignTest : public DiceHallTest {
protected:
    static constexpr int kRealm = 1, kFirstStage = 6;

    /// Opens the stages of the first realm, as the player does.
    void openStages()
    {
        app->userData->currentHid = CampaignHall;
        enterHall();
        press("mode_10");
        ASSERT_TRUE(shown<YahtzeePVELayer>());
        advance(3);
        tap(running().find("scrollview"));
        advance(0.5f);
        ASSERT_TRUE(shown<YahtzeePVEDevilLayer>());
    }
    /// What can be pressed on the stage that is to be played.
    static Node* offered(const char* button)
    {
        return shown<YahtzeePVEDevilLayer>()->search(
            [=](const Node& node) { return node.name() == button && node.visibleOnStage() && node.isTouched; });
    }
    void pressOffered(const char* button)
    {
        ASSERT_TRUE(offered(button)) << button;
        tap(offered(button));
        advance(0.5f);
    }

    /// The server plays for both, until the player is back in the hall.
    void playStage()
    {
        pressOffered("btn");
        ASSERT_TRUE(wait([] { return isIn("YahtzeeGameScene"); }));
        advance(3);
        app->gameUser->ask(AskAutoPlay{true});
        for (int step = 0; step < 6000 && !running().find("sp_confirm"); ++step)
            stage.advance(0.1f);
        ASSERT_TRUE(running().find("sp_confirm"));
        advance(4);
        tap(running().find("sp_confirm"));
        ASSERT_TRUE(wait([] { return isIn("YahtzeeHallScene") && shown<YahtzeePVEDevilLayer>(); }));
        advance(0.5f);
    }
};

TEST(SeasonClock, TellsTheTwoLargestUnits)
{
    LANGUAGE = "en";
    const std::pair<long long, std::string> cases[] = {
        {90'061, "Ends in: 1d 01h "}, {86'400, "Ends in: 1d 00h "}, {3'725, "Ends in: 01h 02m "},
        {125, "Ends in: 02m 05s"},    {-5, "Ends in: 00m 00s"},
    };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(endsIn(seconds), text);
}

TEST_F(YahtzeeCampaignTest, AWonStageOpensTheNext)
{
    ASSERT_NO_FATAL_FAILURE(openStages());
    while (account().realms[kRealm] == kFirstStage) {
        account().lockedUntil.clear(); // he has lost
        HttpRpcCode::updatePlayerInfo();
        ASSERT_TRUE(wait([] { return offered("btn"); }));
        ASSERT_NO_FATAL_FAILURE(playStage());
    }
    EXPECT_EQ(account().realms[kRealm], kFirstStage + 1);
    EXPECT_GT(app->userData->pve_score, 0);
    EXPECT_EQ(shown<YahtzeePVEDevilLayer>()->find<Label>("ttf_num")->text(), "1 / 5") << "he is back in the realm";
}

TEST_F(YahtzeeCampaignTest, ANewSeasonBeginsWithoutPoints)
{
    account().campaignScore = 700;
    account().achievements = {200};
    account().realms[kRealm] = kFirstStage + 2;
    const long long end = server::endOfWeek(dev->lobby.now());
    dev->lobby.advance(double(end - 20 - dev->lobby.now()));
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->pve_score == 700; }));
    SERVERTIME = dev->lobby.now();
    ASSERT_NO_FATAL_FAILURE(openStages());
    ASSERT_TRUE(wait([&] { return stage.scene()->find("btn_sure"); })) << "the player hears of it";
    EXPECT_EQ(app->userData->pve_score, 0);
    EXPECT_TRUE(app->userData->achievement_award.empty());
    EXPECT_EQ(app->userData->myPveInfo[kRealm].currentId, kFirstStage);
    tap(stage.scene()->find("btn_sure"));
    EXPECT_FALSE(shown<YahtzeePVEDevilLayer>());
}

TEST_F(YahtzeeCampaignTest, WhoHasLostWaitsOrPays)
{
    account().lockedUntil[kRealm] = dev->lobby.now() + 90;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->myPveInfo[kRealm].lockedTime > 0; }));
    ASSERT_NO_FATAL_FAILURE(openStages());
    EXPECT_FALSE(offered("btn"));
    const long long diamonds = account().diamonds;
    app->userData->setDiamonds(9);
    pressOffered("btn_cd");
    ASSERT_TRUE(shown<Shortage>());
    shown<Shortage>()->remove();
    app->userData->setDiamonds(diamonds);
    advance(1);
    pressOffered("btn_cd");
    tap(stage.scene()->find("btn_sure")); // beside the hall
    EXPECT_TRUE(wait([] { return offered("btn"); }));
    EXPECT_EQ(account().diamonds, diamonds - 10);
}

TEST_F(YahtzeeCampaignTest, APetIsBoughtAndTakenAlong)
{
    constexpr int kPet = 5046;
    enterHall();
    press("center_top_menu_shopButtton");
    Node* wares = shown<YahtzeeShopBigLayer>()->find("scrollView");
    tap(wares->children()[1]);
    advance(0.5f);
    ASSERT_TRUE(shown<YahtzeeBuyLayer>());
    press("btn_diamond");
    ASSERT_TRUE(wait([] { return app->userData->isPetList(kPet); }));
    press("btn_confirm");
    EXPECT_FALSE(shown<YahtzeeBuyLayer>());
    EXPECT_TRUE(wares->children().back()->find("owned")->visible()) << "what he has comes last";
    press("btn_close");

    press("center_top_menu_packaceButtton");
    tap(shown<YahtzeePackageLayer>()->find("scrollView")->children().front());
    advance(0.5f);
    press("btn_gold");
    EXPECT_TRUE(wait([this] { return account().petId == kPet && app->userData->petId == kPet; }));
}

TEST_F(YahtzeeCampaignTest, ACardIsScratchedToItsPrize)
{
    constexpr int kCard = 1001;
    const int cards = account().items[kCard];
    enterHall();
    press("center_top_menu_scrathButtton");
    press("btn_gold");
    ASSERT_TRUE(wait([] { return shown<YahtzeeGuaGuaKaPlayLayer>(); }));
    advance(0.5f);
    const Node& area = *shown<Foil>();
    const auto rubLine = [&](float height) {
        const Vec2 from = area.toScreen({0, height}), to = area.toScreen({area.size().width, height});
        drag(from, to);
    };
    for (float height : {94.f, 296.f})
        for (float off : {-30.f, 30.f})
            rubLine(height + off);
    advance(1);
    EXPECT_EQ(account().items[kCard], cards) << "three fields are still covered";
    for (float off : {-30.f, 30.f})
        rubLine(498 + off);
    ASSERT_TRUE(wait([] { return running().find("btn_confirm"); }));
    EXPECT_EQ(account().items[kCard], cards - 1);
    EXPECT_EQ(app->userData->getItemNum(kCard), cards - 1);
    press("btn_confirm");
    EXPECT_FALSE(shown<YahtzeeGuaGuaKaPlayLayer>());
}

TEST_F(YahtzeeCampaignTest, APrizeOfTheRoadIsTakenOnce)
{
    account().campaignScore = 700;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->pve_score == 700; }));
    app->userData->currentHid = CampaignHall;
    enterHall();
    press("mode_10");
    press("btn_enter");
    advance(3);
    ASSERT_TRUE(shown<YahtzeeLayerAchievement>());
    press("btn_receive");
    press("btn_received");
    ASSERT_TRUE(wait([this] { return account().achievements == std::set<int>{200}; }));
    ASSERT_TRUE(wait([] { return running().find("btn_confirm"); }));
    press("btn_confirm");
    EXPECT_TRUE(running().find("duihao")->visible());
}

TEST_F(YahtzeeCampaignTest, TheSeasonTellsWhatComesNext)
{
    UserData& user = *app->userData;
    user.currectPve = json::parse(R"({"achievement": {"1200": [1002, 1], "200": ["1001", 1], "600": ["gold", 2000]}})");
    struct Case {
        int score;
        std::vector<int> taken;
        size_t next;
    };
    for (const Case& each :
         {Case{100, {}, 0}, {600, {}, 0}, {600, {200}, 1}, {700, {200, 600}, 2}, {1200, {200, 600, 1200}, 2}}) {
        user.pve_score = each.score;
        user.achievement_award = each.taken;
        EXPECT_EQ(Season(user).next(), each.next) << each.score;
    }
    EXPECT_EQ(Season(user).steps()[2].prize.number(), 1002);
    user.currectPve = nullptr;
    EXPECT_TRUE(Season(user).steps().empty());
}

} // namespace

} // namespace yahtzee
