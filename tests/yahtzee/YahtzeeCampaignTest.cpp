#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/GameUser.h"
#include "app/product/yahtzee/model/Questions.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/product/yahtzee/model/RoomKind.h"
#include "app/product/yahtzee/model/Season.h"
#include "app/product/yahtzee/views/common/ItemPicture.h"
#include "app/product/yahtzee/views/guaguaka/Foil.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaGuaKaPlayLayer.h"
#include "app/product/yahtzee/views/guaguaka/YahtzeeGuaguakaBuyNode.h"
#include "app/product/yahtzee/views/guide/YahtzeeGuide.h"
#include "app/product/yahtzee/views/package/YahtzeePackageInfoView.h"
#include "app/product/yahtzee/views/package/YahtzeePackageLayer.h"
#include "app/product/yahtzee/views/pve/SeasonClock.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievement.h"
#include "app/product/yahtzee/views/pve/YahtzeeLayerAchievementRanking.h"
#include "app/product/yahtzee/views/pve/YahtzeePVEDevilLayer.h"
#include "app/product/yahtzee/views/pve/YahtzeePVELayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeBuyLayer.h"
#include "app/product/yahtzee/views/shop/YahtzeeShopBigLayer.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Shortage.h"
#include "engine/layout/LayoutFile.h"
#include "engine/scene/Places.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListView.h"
#include "server/lobby/Season.h"
#include "support/DiceHallTest.h"

namespace yahtzee {

namespace {

class YahtzeeCampaignTest : public DiceHallTest {
protected:
    static constexpr int kRealm = 1, kFirstStage = 6;

    void openStages()
    {
        app->userData->of<yahtzee::Account>().lastHall = CampaignHall;
        enterHall();
        press("mode_10");
        ASSERT_TRUE(shown<YahtzeePVELayer>());
        advance(3);
        tap(running().find("scrollview"));
        advance(0.5f);
        ASSERT_TRUE(shown<YahtzeePVEDevilLayer>());
    }
    static Node* offered(const char* button)
    {
        return shown<YahtzeePVEDevilLayer>()->search(
            [=](const Node& node) { return node.name() == button && node.visibleOnStage() && node.isClickable; });
    }
    void pressOffered(const char* button)
    {
        ASSERT_TRUE(offered(button)) << button;
        tap(offered(button));
        advance(0.5f);
    }

    /// Scratches one row of the card's fields.
    void rub(float height)
    {
        constexpr float kRim = 15;
        const Node& area = *shown<Foil>();
        for (float off : {-30.f, 30.f})
            drag(area.toScreen({-kRim, height + off}), area.toScreen({area.size().width + kRim, height + off}));
    }

    void openPrizeOfTheRoad()
    {
        account().campaignScore = 700;
        HttpRpcCode::updatePlayerInfo();
        ASSERT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().seasonScore == 700; }));
        app->userData->of<yahtzee::Account>().lastHall = CampaignHall;
        enterHall();
        press("mode_10");
        press("btn_enter");
        advance(3);
        ASSERT_TRUE(shown<YahtzeeLayerAchievement>());
        press("btn_receive");
    }

    void readThatNobodyAnswers()
    {
        ASSERT_TRUE(wait([this] { return !messages().empty(); }));
        dev->trouble.answers = server::Trouble::Right;
        tap(stage.scene()->find("btn_sure"));
        advance(0.5f);
    }

    /// Lets the server play a stage for the player, and returns to the hall.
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
        ASSERT_TRUE(wait([] { return isIn("YahtzeeHallScene"); }));
        EXPECT_TRUE(shown<YahtzeePVELayer>()) << "later, a tap on the hall would fall on it";
        ASSERT_TRUE(wait([] { return shown<YahtzeePVEDevilLayer>(); }));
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
        account().lockedUntil.clear(); // opens the stage again after a defeat
        HttpRpcCode::updatePlayerInfo();
        ASSERT_TRUE(wait([] { return offered("btn"); }));
        ASSERT_NO_FATAL_FAILURE(playStage());
    }
    EXPECT_EQ(account().realms[kRealm], kFirstStage + 1);
    EXPECT_GT(app->userData->of<yahtzee::Account>().seasonScore, 0);
    EXPECT_EQ(shown<YahtzeePVEDevilLayer>()->find<Label>("ttf_num")->text(), "1 / 5")
        << "the player is back in the realm";
}

TEST_F(YahtzeeCampaignTest, AClearedRealmMakesRoomForTheNextOne)
{
    account().realms[kRealm] = 0;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return !app->userData->of<yahtzee::Account>().progress[kRealm].currentId; }));
    ASSERT_NO_FATAL_FAILURE(openStages());
    EXPECT_EQ(shown<YahtzeePVEDevilLayer>()->find<Label>("ttf_num")->text().substr(0, 3), "0 /");
}

TEST_F(YahtzeeCampaignTest, ANewSeasonBeginsWithoutPoints)
{
    account().campaignScore = 700;
    account().achievements = {200};
    account().realms[kRealm] = kFirstStage + 2;
    const long long end = server::endOfWeek(dev->lobby.now());
    dev->lobby.advance(double(end - 20 - dev->lobby.now()));
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().seasonScore == 700; }));
    SERVERTIME = dev->lobby.now();
    ASSERT_NO_FATAL_FAILURE(openStages());
    ASSERT_TRUE(wait([&] { return stage.scene()->find("btn_sure"); })) << "the player hears of it";
    EXPECT_EQ(app->userData->of<yahtzee::Account>().seasonScore, 0);
    EXPECT_TRUE(app->userData->of<yahtzee::Account>().takenPrizes.empty());
    EXPECT_EQ(app->userData->of<yahtzee::Account>().progress[kRealm].currentId, kFirstStage);
    tap(stage.scene()->find("btn_sure"));
    EXPECT_FALSE(shown<YahtzeePVEDevilLayer>());
}

TEST_F(YahtzeeCampaignTest, ARealmWithoutProgressBeginsWithItsFirstStage)
{
    enterHall();
    app->userData->of<yahtzee::Account>().progress.erase(kRealm);
    running().add(std::make_unique<YahtzeePVEDevilLayer>(kRealm, 0));
    EXPECT_TRUE(offered("btn"));
    for (const Node* row : shown<YahtzeePVEDevilLayer>()->find("scrollView")->children())
        EXPECT_FALSE(row->find("done")->visible());
}

TEST_F(YahtzeeCampaignTest, AClearedRealmLeadsToTheNewestOneThenToTheRoad)
{
    constexpr int kNewest = 3, kUnknown = 99;
    for (const int left : {kNewest, 0}) {
        for (auto& [realm, stage] : account().realms)
            stage = realm == left ? stage : 0;
        account().realms[kUnknown] = 1; // a newer client has it
        HttpRpcCode::updatePlayerInfo();
        auto& progress = app->userData->of<yahtzee::Account>().progress;
        ASSERT_TRUE(
            wait([&] { return !progress[kRealm].currentId && bool(progress[kNewest].currentId) == bool(left); }));
        enterHall();
        running().add(std::make_unique<YahtzeePVELayer>(kFirstStage));
        advance(3);
        press("btn_go");
        if (left)
            EXPECT_EQ(shown<YahtzeePVEDevilLayer>()->find<Label>("ttf_name")->text(), nameOfRealm(kNewest));
        else
            EXPECT_TRUE(shown<YahtzeeLayerAchievement>() && !shown<YahtzeePVEDevilLayer>());
    }
}

TEST_F(YahtzeeCampaignTest, TheCampaignOpensOnceAfterAStage)
{
    app->userData->of<yahtzee::Account>().lastHall = CampaignHall;
    app->userData->of<yahtzee::Account>().lastStage = kFirstStage;
    GameEntryArgs args;
    args.isUpdate = true;
    app->enterHall(args);
    advance(0);
    tap(running().find("mode_10"));
    wait([] { return !app->userData->of<yahtzee::Account>().lastStage; });
    int screens = 0;
    for (const Node* child : running().children())
        screens += dynamic_cast<const YahtzeePVELayer*>(child) != nullptr;
    EXPECT_EQ(screens, 1);
}

TEST_F(YahtzeeCampaignTest, WhoHasLostWaitsOrPays)
{
    account().lockedUntil[kRealm] = dev->lobby.now() + 90;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().progress[kRealm].lockedTime > 0; }));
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
    tap(stage.scene()->find("btn_sure")); // the alert lies over the hall, not in it
    EXPECT_TRUE(wait([] { return offered("btn"); }));
    EXPECT_EQ(account().diamonds, diamonds - 10);
}

TEST_F(YahtzeeCampaignTest, WhoHasPaidWithoutAnAnswerPaysOnce)
{
    account().lockedUntil[kRealm] = dev->lobby.now() + 90;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().progress[kRealm].lockedTime > 0; }));
    ASSERT_NO_FATAL_FAILURE(openStages());
    const long long diamonds = account().diamonds;
    dev->trouble.answers = server::Trouble::Lost;
    pressOffered("btn_cd");
    tap(stage.scene()->find("btn_sure"));
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    tap(stage.scene()->find("btn_sure"));
    advance(0.5f);
    tap(shown<YahtzeePVEDevilLayer>()->search(
        [](const Node& node) { return node.name() == "btn_cd" && node.visibleOnStage(); }));
    EXPECT_TRUE(messages().empty()) << "nobody knows yet whether it is open";
    dev->trouble.answers = server::Trouble::Right;
    advance(31);
    EXPECT_TRUE(wait([] { return offered("btn"); }));
    EXPECT_EQ(account().diamonds, diamonds - 10);
    EXPECT_EQ(app->userData->getDiamonds(), diamonds - 10);

    Requests::unlockStage(kRealm, nullptr);
    advance(1);
    EXPECT_EQ(account().diamonds, diamonds - 10) << "there is no lock";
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
    ASSERT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().hasPet(kPet); }));
    press("btn_confirm");
    EXPECT_FALSE(shown<YahtzeeBuyLayer>());
    EXPECT_TRUE(wares->children().back()->find("owned")->visible()) << "what the player has comes last";
    press("btn_close");

    press("center_top_menu_packaceButtton");
    tap(shown<YahtzeePackageLayer>()->find("scrollView")->children().front());
    advance(0.5f);
    press("btn_gold");
    EXPECT_TRUE(
        wait([this] { return account().petId == kPet && app->userData->of<yahtzee::Account>().petId == kPet; }));
}

TEST_F(YahtzeeCampaignTest, NobodyPaysTwiceSinceTheFirstAnswerIsLost)
{
    constexpr int kPet = 5046, kCard = 1001;
    enterHall();
    for (const bool triesAgain : {true, false}) {
        const int cards = account().items[kCard];
        running().add(std::make_unique<YahtzeeGuaguakaBuyNode>(kCard), LobbyPopup::kZ);
        advance(5); // until the last notice has gone
        dev->trouble.answers = server::Trouble::Lost;
        press("btn_buy");
        ASSERT_NO_FATAL_FAILURE(readThatNobodyAnswers());
        if (triesAgain)
            press("btn_buy");
        else
            advance(31); // until the client reads the account again
        EXPECT_TRUE(wait([] { return !shown<YahtzeeGuaguakaBuyNode>(); }));
        EXPECT_EQ(account().items[kCard], cards + 1);
    }

    HttpRpcCode::settleAccount([] {}); // otherwise the next tap would wait for the account, and order nothing
    running().add(std::make_unique<YahtzeeBuyLayer>(*YahtzeeConfigHelp::getShopInfoById(kPet), [] {}), LobbyPopup::kZ);
    advance(0.5f);
    dev->trouble.answers = server::Trouble::Lost;
    press("btn_diamond");
    ASSERT_NO_FATAL_FAILURE(readThatNobodyAnswers());
    advance(31);
    EXPECT_TRUE(wait([] { return running().find("btn_confirm"); }));
}

/// The server carries out an order only after the client has read the account, as when the network was away.
TEST_F(YahtzeeCampaignTest, NobodyPaysTwiceForCardsThatArriveLate)
{
    constexpr int kCard = 1001;
    enterHall();
    const int cards = account().items[kCard];
    running().add(std::make_unique<YahtzeeGuaguakaBuyNode>(kCard), LobbyPopup::kZ);
    advance(0.5f);
    dev->stop();
    press("btn_buy");
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    dev->start();
    tap(stage.scene()->find("btn_sure"));
    ASSERT_TRUE(wait([] { return !Claims::isWaiting(ACT_UPDATE_PLAYER_BASE_CODE); }));
    ask(yahtzee::Requests::kBuyItem, {{"itemId", kCard}, {"buyType", 1}, {"itemNum", 1}});
    press("btn_buy");
    EXPECT_TRUE(wait([] { return !shown<YahtzeeGuaguakaBuyNode>(); }));
    EXPECT_EQ(account().items[kCard], cards + 1);
}

TEST_F(YahtzeeCampaignTest, WhoHasNoCardBuysOneButNotInALesson)
{
    constexpr int kMega = 1002;
    account().items[kMega] = 0;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return !app->userData->of<yahtzee::Account>().countOf(kMega); }));
    enterHall();
    for (const bool learns : {false, true}) {
        app->userData->setGuide(learns ? YahtzeeGuide::ToCards : YahtzeeGuide::Farewell);
        press("center_top_menu_scrathButtton");
        press("btn_diamond");
        EXPECT_EQ(shown<YahtzeeGuaguakaBuyNode>() != nullptr, !learns);
        press(learns ? "btn_back" : "btn_close");
    }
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
    rub(94);
    rub(296);
    advance(1);
    EXPECT_EQ(account().items[kCard], cards) << "three fields are still covered";
    rub(498);
    ASSERT_TRUE(wait([] { return running().find("btn_confirm"); }));
    EXPECT_EQ(account().items[kCard], cards - 1);
    EXPECT_EQ(app->userData->of<yahtzee::Account>().countOf(kCard), cards - 1);
    press("btn_confirm");
    EXPECT_FALSE(shown<YahtzeeGuaGuaKaPlayLayer>());
}

TEST_F(YahtzeeCampaignTest, APrizeWhoseAnswerIsLostIsShownOnceTheAccountHasIt)
{
    enterHall();
    press("center_top_menu_scrathButtton");
    press("btn_gold");
    ASSERT_TRUE(wait([] { return shown<YahtzeeGuaGuaKaPlayLayer>(); }));
    advance(0.5f);
    const int cards = app->userData->of<yahtzee::Account>().countOf(1001);
    dev->trouble.answers = server::Trouble::Lost;
    for (float height : {94.f, 296.f, 498.f})
        rub(height);
    readThatNobodyAnswers();
    tap(shown<Foil>()); // asks for the prize once more
    EXPECT_TRUE(wait([] { return running().find("btn_confirm"); }));
    EXPECT_EQ(app->userData->of<yahtzee::Account>().countOf(1001), cards - 1);
}

TEST_F(YahtzeeCampaignTest, ANewLevelFollowsTheScratchedPrizeAtOnce)
{
    enterHall();
    press("center_top_menu_scrathButtton");
    press("btn_gold");
    ASSERT_TRUE(wait([] { return shown<YahtzeeGuaGuaKaPlayLayer>(); }));
    advance(0.5f);
    account().scratching[1001] = {"exp", 2000};
    for (float height : {94.f, 296.f, 498.f})
        rub(height);
    ASSERT_TRUE(wait([] { return running().find("btn_confirm"); }));
    EXPECT_FALSE(shown<LevelUp>());
    dev->trouble.answers = server::Trouble::Lost; // the new level must show without a further answer
    press("btn_confirm");
    EXPECT_TRUE(shown<LevelUp>());
}

TEST_F(YahtzeeCampaignTest, TheBackpackFollowsAPetThatIsBought)
{
    constexpr int kPet = 5009;
    enterHall();
    press("center_top_menu_packaceButtton");
    Node* info = running().add(std::make_unique<YahtzeePackageInfoView>(kPet, false), LobbyPopup::kZ);
    EXPECT_TRUE(info->find("btn_shop")->visible());
    account().give(kPet, 1);
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([=] { return !info->find("btn_shop")->visible(); }));
    press("btn_gold");
    EXPECT_TRUE(wait([] { return app->userData->of<yahtzee::Account>().petId == kPet; }));
}

TEST_F(YahtzeeCampaignTest, ACardOfTheBackpackStaysUntilItsPrizeHasBeenSeen)
{
    enterHall();
    press("center_top_menu_packaceButtton");
    shown<YahtzeePackageLayer>()->add(std::make_unique<YahtzeePackageInfoView>(1001, true), LobbyPopup::kZ);
    advance(0.5f);
    press("btn_gold");
    ASSERT_TRUE(wait([] { return shown<YahtzeeGuaGuaKaPlayLayer>(); }));
    advance(0.5f);
    const int cards = app->userData->of<yahtzee::Account>().countOf(1001);
    for (float height : {94.f, 296.f, 498.f})
        rub(height);
    ASSERT_TRUE(wait([=] { return app->userData->of<yahtzee::Account>().countOf(1001) < cards; }))
        << "the finger reaches the card";
    tap(shown<YahtzeeGuaGuaKaPlayLayer>()->find("btn_close"));
    EXPECT_TRUE(wait([] { return running().find("btn_confirm"); }));
}

TEST_F(YahtzeeCampaignTest, WhoLacksDiamondsForCardsComesBackWithThem)
{
    enterHall();
    app->userData->setDiamonds(0);
    running().add(std::make_unique<YahtzeeGuaguakaBuyNode>(1002), LobbyPopup::kZ);
    EXPECT_FALSE(running().find<Button>("btn_add5")->enabled());
    app->userData->setDiamonds(100000);
    EXPECT_TRUE(running().find<Button>("btn_add5")->enabled());
}

TEST_F(YahtzeeCampaignTest, TheElfPrinceComesWithTheFirstPurchase)
{
    constexpr int kElfPrince = 5029;
    enterHall();
    app->userData->gift_id = 7;
    app->userData->gift_awards = json::parse(R"([[5001, 1], ["diamonds", 300]])");
    running().add(std::make_unique<YahtzeePackageInfoView>(kElfPrince, false), LobbyPopup::kZ);
    advance(0.5f);
    press("btn_shop");
    ASSERT_TRUE(shown<Offer>());
    EXPECT_EQ(shown<Offer>()->find<Label>("pet_name")->text(), nameOf(kElfPrince));
}

TEST_F(YahtzeeCampaignTest, APackWithTheElfPrincePromisesNoDice)
{
    enterHall();
    app->userData->gift_id = 7;
    app->userData->gift_awards = json::parse(R"([[5029, 1], ["gold", 20000], ["diamonds", 300]])");
    const Offer* pack = Offer::open(running());
    EXPECT_FALSE(pack->find("dice")->visible()) << "they would lie over the gold";
}

TEST_F(YahtzeeCampaignTest, TheNextSeasonBeginsOnceTheNetworkIsBack)
{
    ASSERT_NO_FATAL_FAILURE(openStages());
    dev->trouble.answers = server::Trouble::Lost;
    app->userData->of<yahtzee::Account>().season["endTime"] = SERVERTIME;
    advance(5);
    ASSERT_LE(Season::secondsLeft(), 0);
    dev->trouble.answers = server::Trouble::Right;
    EXPECT_TRUE(wait([] { return Season::secondsLeft() > 0; }));
}

TEST_F(YahtzeeCampaignTest, APrizeOfTheRoadIsTakenOnce)
{
    ASSERT_NO_FATAL_FAILURE(openPrizeOfTheRoad());
    press("btn_received");
    ASSERT_TRUE(wait([this] { return account().achievements == std::set<int>{200}; }));
    ASSERT_TRUE(wait([] { return running().find("btn_confirm"); }));
    press("btn_confirm");
    EXPECT_TRUE(running().find("duihao")->visible());
    advance(3);
    EXPECT_EQ(running().find<Label>("ttf_03")->text(), "600") << "the way leads on to the next gift";
    app->userData->of<yahtzee::Account>().season = nullptr; // the season ends while the player looks at the road
    press("btn_receive");
    EXPECT_FALSE(running().find("btn_receive")->visibleOnStage());
}

TEST_F(YahtzeeCampaignTest, APrizeOfTheRoadShowsThoughTheFirstAnswerIsLost)
{
    ASSERT_NO_FATAL_FAILURE(openPrizeOfTheRoad());
    dev->trouble.answers = server::Trouble::Lost;
    press("btn_received");
    readThatNobodyAnswers();
    press("btn_received");
    EXPECT_TRUE(wait([] { return running().find("btn_confirm"); }));
}

TEST_F(YahtzeeCampaignTest, TheGiftOfTheRoadShinesWhileItWaits)
{
    struct Case {
        int score;
        std::set<int> taken;
        bool shines;
    };
    for (const Case& each : {Case{190, {}, false}, {214, {}, true}, {214, {200}, false}}) {
        account().campaignScore = each.score;
        account().achievements = each.taken;
        HttpRpcCode::updatePlayerInfo();
        ask(0);
        app->userData->of<yahtzee::Account>().lastHall = CampaignHall;
        enterHall();
        press("mode_10");
        EXPECT_EQ(running().find("shine")->visible(), each.shines) << each.score << " " << each.taken.size();
    }
}

TEST_F(YahtzeeCampaignTest, TheOwnPlaceAmongFriendsStaysInSightAndOffTheTitle)
{
    enterHall();
    json players;
    for (int i = 0; i < 20; ++i)
        players.push_back({{"playerId", i ? 100 + i : app->userData->playerId}, {"pve_score", 900 - i}});
    running().add(std::make_unique<YahtzeeLayerAchievementRanking>(rankPlayers(players)), LobbyPopup::kZ);
    advance(0.5f);
    auto& popup = *shown<YahtzeeLayerAchievementRanking>();
    auto& list = *popup.find<ListView>("list");
    const Node& own = *popup.find("rank_my");
    EXPECT_FALSE(own.visible()) << "the player is the first of the list";
    list.scrollToBottom();
    EXPECT_TRUE(own.visible());
    EXPECT_LE(own.toScreen({0, own.size().height}).y, list.toScreen({0, list.size().height}).y + 1);
}

TEST_F(YahtzeeCampaignTest, ThePhotosOfTheRoadHangSideBySide)
{
    enterHall();
    for (float width : {576.0f, 720.0f}) {
        stage.setWindow({width, 1280});
        const Node& road = *running().add(LayoutFile::load("layout/yahtzee/Layer_Yahtzee_Achievement"));
        const auto placeOf = [&](const char* photo) { return middleOf(*road.find(photo)).x; };
        EXPECT_NEAR(placeOf("photo_3") - placeOf("photo_2"), placeOf("photo_2") - placeOf("photo_1"), 1) << width;
    }
}

TEST_F(YahtzeeCampaignTest, TheSeasonTellsWhatComesNext)
{
    auto& own = app->userData->of<yahtzee::Account>();
    own.season = json::parse(R"({"achievement": {"1200": [1002, 1], "200": ["1001", 1], "600": ["gold", 2000]}})");
    struct Case {
        int score;
        std::vector<int> taken;
        size_t next;
    };
    for (const Case& each :
         {Case{100, {}, 0}, {600, {}, 0}, {600, {200}, 1}, {700, {200, 600}, 2}, {1200, {200, 600, 1200}, 2}}) {
        own.seasonScore = each.score;
        own.takenPrizes = each.taken;
        EXPECT_EQ(Season(own).next(), each.next) << each.score;
    }
    EXPECT_EQ(Season(own).steps()[2].prize.number(), 1002);
    own.season = nullptr;
    EXPECT_TRUE(Season(own).steps().empty());
}

} // namespace

} // namespace yahtzee
