#include "app/utils/views/lobby/Store.h"
#include "app/HostNews.h"
#include "app/host/DesktopExchange.h"
#include "app/host/DesktopHost.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/model/Requests.h"
#include "app/product/ludo/views/hall/Chest.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/network/Claims.h"
#include "app/utils/views/lobby/Balance.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/PrizeBox.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/lobby/SpeedTip.h"
#include "support/ServerTest.h"
#include "support/StandInHost.h"

namespace {

/// A player whose host app agrees to all payments, unless the test forbids it.
class StoreTest : public ServerTest {
protected:
    StoreTest()
    {
        Files::setRoots({"res", "build/assets"});
        logInAs("Layla");
        app->userData->setCurrentRrankingIndex(6); // so that no news of the league lies over the hall
        DesktopHost::answersAll = true;
        app->enterHall();
        advance(0.5f);
    }
    ~StoreTest() override { DesktopHost::answersAll = false; }

    static ViewBase& hall() { return *AppBase::getRunningScene(); }
    template <class View> static Ref<View> shown()
    {
        return dynamic_cast<View*>(hall().search([](const Node& node) { return dynamic_cast<const View*>(&node); }));
    }
    void press(const Node& view, const std::string& name)
    {
        advance(0.5f);
        tap(view.find(name));
        advance(0.5f);
    }
    static std::string textOf(const Node& view, const std::string& name) { return view.find<Label>(name)->text(); }
};

TEST_F(StoreTest, EachPageSellsItsPacks)
{
    struct Case {
        int page;
        const char *title, *number, *price;
    };
    const Case cases[] = {{1, "COIN_STORE", "5000", "0.99 $"},
                          {2, "GEM_STORE", "100", "0.99 $"},
                          {3, "XP_STORE", "X 4", "30"},
                          {7, "COIN_STORE", "5000", "0.99 $"}};
    for (const Case& c : cases) {
        Store* store = Store::open(hall(), c.page);
        EXPECT_EQ(textOf(*store, "ttf_store"), LudoConfigHelp::getTip(c.title));
        EXPECT_EQ(textOf(*store, "ttf_num"), c.number) << c.title;
        EXPECT_EQ(textOf(*store, "price"), c.price) << c.title;
        press(*store, "btn_back");
        EXPECT_FALSE(shown<Store>());
    }
}

TEST_F(StoreTest, WhatIsPaidForArrivesAndTheStoreCloses)
{
    const long long before = app->userData->getGold();
    DesktopHost::answersAll = false;
    Store* store = Store::open(hall());
    press(*store, "btn_price");
    EXPECT_TRUE(shown<Store>()) << "nothing was paid";
    press(*store, "btn_back");
    store = Store::open(hall());
    DesktopHost::answersAll = true;
    account().paidProducts = {"1"};
    press(*store, "btn_price");
    EXPECT_FALSE(shown<Store>());
    EXPECT_TRUE(wait([&] { return app->userData->getGold() == before + 5000; }));
}

TEST_F(StoreTest, TwoQuickTapsAreOnePayment)
{
    StandInHost phone(StandInHost::Ios);
    for (int opened = 1; opened <= 2; ++opened) {
        phone.lastCall.clear();
        Store* store = Store::open(hall());
        press(*store, "btn_price");
        EXPECT_EQ(phone.lastCall, R"(startPay {"product_id":"1"} callback)") << "opened anew it sells again";
        phone.lastCall.clear();
        press(*store, "btn_price");
        EXPECT_EQ(phone.lastCall, "");
        if (opened == 1)
            store->remove();
    }
    phone.answer({{"result", 0}}, "callback");
    press(*shown<Store>(), "btn_price");
    EXPECT_NE(phone.lastCall, "") << "after a cancelled payment, the player can buy again";
}

TEST_F(StoreTest, WhateverIsPaidForComesOutOfABox)
{
    StandInHost phone(StandInHost::Ios);
    app->userData->gift_awards = json::parse(R"([["gold", 50000], ["diamonds", 1000]])");
    const std::pair<LobbyPopup* (*)(), const char*> shops[] = {
        {[]() -> LobbyPopup* { return Store::open(hall()); }, "btn_price"},
        {[]() -> LobbyPopup* { return Offer::open(hall()); }, "btn_sure"}};
    for (const auto& [open, buy] : shops) {
        const Ref<LobbyPopup> shop = open();
        press(*shop, buy);
        phone.answer({{"result", 0}}, "callback");
        EXPECT_TRUE(shop && !shown<PrizeBox>()) << buy << ": the host app has refused the payment";
        press(*shop, buy);
        phone.answer({{"result", 1}}, "callback");
        ASSERT_TRUE(shown<PrizeBox>()) << buy;
        EXPECT_EQ(textOf(*shown<PrizeBox>(), "thanks"), LudoConfigHelp::getTip("PURCHASE_SUCCESS"));
        EXPECT_FALSE(shop);
        EXPECT_TRUE(messages().empty()) << "the box says it all";
        press(*shown<PrizeBox>(), "btn_confirm");
        EXPECT_FALSE(shown<PrizeBox>());
    }
}

TEST_F(StoreTest, WhoHasPaidReadsSoAlsoAfterLeavingTheStore)
{
    StandInHost phone(StandInHost::Ios);
    press(*Store::open(hall()), "btn_price");
    press(*shown<Store>(), "btn_back");
    ASSERT_FALSE(shown<Store>());
    phone.answer({{"result", 1}}, "callback");
    EXPECT_EQ(messages(), std::vector<std::string>{LudoConfigHelp::getTip("PURCHASE_SUCCESS")});
    EXPECT_FALSE(shown<PrizeBox>()) << "the player is doing something else by now";
}

TEST_F(StoreTest, OnlyWhatIsNewFliesIntoTheBalance)
{
    const Node& balance = *hall().search([](const Node& node) { return dynamic_cast<const Balance*>(&node); });
    const auto flies = [&](long long gold) {
        app->userData->setGold(gold);
        advance(0.1f);
        return balance.childCount() > 0;
    };
    const long long before = app->userData->getGold();
    EXPECT_TRUE(flies(before + 500));
    advance(2);
    EXPECT_FALSE(flies(before + 500)) << "the account was read once more";
    EXPECT_FALSE(flies(before)) << "an old answer";
    EXPECT_FALSE(flies(before + 500)) << "the next one";
    EXPECT_FALSE(flies(before)) << "spent";
    advance(2);
    Store* store = Store::open(hall());
    EXPECT_FALSE(flies(before + 500)) << "nobody would see it";
    store->remove();
    advance(0.1f);
    EXPECT_GT(balance.childCount(), 0u);
    advance(2);
    EXPECT_EQ(balance.childCount(), 0u);
}

TEST_F(StoreTest, TwoQuickTapsOpenOneAdvert)
{
    StandInHost phone(StandInHost::Ios);
    tap(hall().find("btn_add_replay"));
    EXPECT_EQ(std::exchange(phone.lastCall, ""), "openAdvertising {}");
    advance(0.1f);
    tap(hall().find("btn_add_replay"));
    EXPECT_EQ(phone.lastCall, "");
}

TEST_F(StoreTest, WhoTapsOnBuysOnce)
{
    const DesktopExchange exchange;
    Platform::gameId = GAME_YAHTZEE_ID; // in this game, the store stays open after a purchase
    const long long before = app->userData->getGold();
    const Node* price = Store::open(hall())->find("btn_price");
    advance(1);
    for (int touch = 0; touch < 3; ++touch) {
        tap(price);
        advance(0.2f);
    }
    EXPECT_TRUE(wait([=] { return app->userData->getGold() > before; }));
    advance(3);
    EXPECT_EQ(app->userData->getGold(), before + 5000);
}

TEST_F(StoreTest, ABoosterCostsDiamondsAndTheStoreStays)
{
    const long long before = app->userData->getDiamonds();
    press(*Store::open(hall(), Store::More), "btn_price");
    EXPECT_TRUE(wait([&] { return app->userData->getDiamonds() == before - 30; }));
    EXPECT_TRUE(shown<Store>());
    EXPECT_GT(app->userData->getLeftBuffTime(), 86000);
}

TEST_F(StoreTest, ABoosterWhosePurchaseGotNoAnswerIsNotPaidTwice)
{
    const long long after = app->userData->getDiamonds() - 30;
    Store* store = Store::open(hall(), Store::More);
    dev->trouble.answers = server::Trouble::Lost;
    press(*store, "btn_price");
    ASSERT_TRUE(wait([this] { return stage.scene()->find("btn_sure"); })) << "the server can't be reached";
    press(*stage.scene(), "btn_sure");
    press(*store, "btn_price");
    ASSERT_TRUE(wait([this] { return stage.scene()->find("btn_sure"); })) << "still not";
    press(*stage.scene(), "btn_sure");
    dev->trouble.answers = server::Trouble::Right;
    press(*store, "btn_price");
    const std::vector told{LudoConfigHelp::getTip("PURCHASE_SUCCESS")};
    EXPECT_TRUE(wait([&] { return messages() == told; }));
    EXPECT_EQ(app->userData->getDiamonds(), after);
    EXPECT_EQ(account().diamonds, after);
}

/// In a match, the store closes when the player's turn begins.
TEST_F(StoreTest, NobodyIsAskedToTryAgainOnceTheirBoosterIsThere)
{
    const long long after = app->userData->getDiamonds() - 30;
    dev->trouble.answers = server::Trouble::Lost;
    dev->trouble.answersTo = ludo::Requests::kBuyBooster;
    Store* store = Store::open(hall(), Store::More);
    press(*store, "btn_price");
    store->remove();
    ASSERT_TRUE(wait([&] { return app->userData->getDiamonds() == after; }));
    EXPECT_EQ(messages(), std::vector{LudoConfigHelp::getTip("PURCHASE_SUCCESS")});
}

TEST_F(StoreTest, AShortageLeadsToTheStore)
{
    press(*Shortage::open(hall(), Shortage::Diamonds), "btn_recharge");
    ASSERT_TRUE(shown<Store>());
    EXPECT_EQ(textOf(*shown<Store>(), "ttf_store"), LudoConfigHelp::getTip("GEM_STORE"));
    EXPECT_FALSE(shown<Shortage>());
}

TEST_F(StoreTest, AShortageGoesOnceThereIsMore)
{
    Platform::gameId = GAME_YAHTZEE_ID; // in this game, the notice of a shortage stays open below the store
    const long long before = app->userData->getDiamonds();
    press(*Shortage::open(hall(), Shortage::Diamonds), "btn_recharge");
    app->userData->setDiamonds(before - 1);
    ASSERT_TRUE(shown<Shortage>());
    app->userData->setDiamonds(before + 60);
    EXPECT_FALSE(shown<Shortage>());
    EXPECT_TRUE(shown<Store>()) << "the player may want more";
}

TEST_F(StoreTest, TheBoosterTipCountsDown)
{
    const std::string intro = LudoConfigHelp::getTip("NOW_YOU_WILL_GOT_XPX4");
    const std::pair<long long, std::string> cases[] = {
        {90061, intro + "\n1" + LudoConfigHelp::getTip("DAYS") + "01:01:01"},
        {3600, intro + "\n01:00:00"},
        {59, intro + "00:00:59"},
        {0, LudoConfigHelp::getTip("XP_BOOSTER_INACTIVE")},
    };
    auto* tip = hall().add<SpeedTip>(*hall().find("sign_fly"), [] { Store::open(hall(), Store::More); });
    for (const auto& [left, text] : cases) {
        app->userData->setBuffTime(SERVERTIME + left);
        GameEvent::dispatchEvent(GameEvent::UPDATE_SERVERTIME);
        EXPECT_EQ(textOf(*tip, "ttf"), text);
    }
    press(*tip, "btn_sure");
    EXPECT_TRUE(shown<Store>());
    EXPECT_FALSE(shown<SpeedTip>());
}

TEST_F(StoreTest, TheGiftPackIsBoughtOnce)
{
    const long long before = app->userData->getDiamonds();
    ASSERT_TRUE(hall().find("offer"));
    press(hall(), "offer");
    ASSERT_TRUE(shown<Offer>());
    press(*shown<Offer>(), "btn_sure");
    EXPECT_TRUE(wait([&] { return app->userData->getDiamonds() == before + 300; }));
    EXPECT_FALSE(shown<Offer>());
    EXPECT_FALSE(Offer::isDue());
}

TEST_F(StoreTest, APackThatHasBeenPaidForIsNotOfferedWhileItWaits)
{
    dev->stop();
    ASSERT_TRUE(Offer::isDue());
    press(*Offer::open(hall()), "btn_sure");
    EXPECT_FALSE(Offer::isDue());
    EXPECT_TRUE(shown<PrizeBox>());
    dev->start();
    const long long before = app->userData->getDiamonds();
    EXPECT_TRUE(wait([&] { return app->userData->getDiamonds() == before + 300; }));
    EXPECT_FALSE(Offer::isDue());
}

TEST_F(StoreTest, APackIsSoldOnlyWhileItIsTheOneThatShows)
{
    StandInHost phone(StandInHost::Android);
    Offer::open(hall());
    app->userData->gift_id = 21; // the account has been read, and the server offers another pack by now
    app->userData->gift_awards = json::parse(R"([["diamonds", 900]])");
    press(*shown<Offer>(), "btn_sure");
    EXPECT_EQ(phone.lastCall.find("startPay"), std::string::npos);
    EXPECT_EQ(textOf(*shown<Offer>()->find("diamonds"), "ttf"), "900");
    press(*shown<Offer>(), "btn_sure");
    EXPECT_EQ(phone.lastCall.substr(0, 13), "startPay [21,");
}

TEST_F(StoreTest, WhileAPackIsBeingPaidForNoOtherIsSold)
{
    StandInHost phone(StandInHost::Android);
    Offer::open(hall());
    press(*shown<Offer>(), "btn_sure");
    EXPECT_NE(std::exchange(phone.lastCall, "").find("startPay"), std::string::npos);
    app->userData->gift_id = 21; // the account has been read, and the server offers another pack by now
    for (int tap = 0; tap < 2; ++tap)
        press(*shown<Offer>(), "btn_sure");
    EXPECT_EQ(phone.lastCall, "");
}

TEST_F(StoreTest, WhoHasSpentGoldInTheHostAppSeesWhatIsLeft)
{
    qelGlobalfunctionOnPause();
    account().gold = 10;
    qelGlobalfunctionOnResume();
    EXPECT_TRUE(wait([] { return app->userData->getGold() == 10; }));
}

TEST_F(StoreTest, WhoHasPaidGetsTheGiftBeforeAllOtherOffers)
{
    account().paidProducts = {"1"};
    Claims::end({app->userData->playerId, 0, 0, {ACT_RECHARGE_CALLBACK_CODE}}, true);
    ASSERT_TRUE(wait([] { return app->userData->getIsGetFirstRecharge() == 1; }));
    const long long before = app->userData->getDiamonds();
    press(hall(), "offer");
    press(*shown<Offer>(), "btn_sure");
    EXPECT_TRUE(wait([&] { return app->userData->getDiamonds() == before + 500; }));
    EXPECT_FALSE(shown<Offer>());
    EXPECT_TRUE(shown<PrizeBox>());
    EXPECT_EQ(app->userData->getIsGetFirstRecharge(), 2);
}

TEST_F(StoreTest, AGiftWhoseAnswerIsLostIsNotOfferedAgain)
{
    account().firstPurchase = 1;
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->getIsGetFirstRecharge() == 1; }));
    dev->trouble.answers = server::Trouble::Lost;
    dev->trouble.answersTo = ACT_GET_FIRST_RECHARGE_GIFT_CODE;
    press(*Offer::open(hall()), "btn_sure");
    EXPECT_TRUE(wait([] { return !shown<Offer>(); }));
    EXPECT_TRUE(shown<PrizeBox>());
    EXPECT_TRUE(messages().empty()) << "nobody has to try again";
}

TEST_F(StoreTest, WithoutAnyOfferThereIsTheProspectOfAGift)
{
    app->userData->gift_id = 0;
    app->userData->setIsBigGift(0);
    press(*Offer::open(hall()), "btn_sure");
    EXPECT_TRUE(shown<Store>());
    EXPECT_FALSE(shown<Offer>());
}

TEST_F(StoreTest, WithoutAnOfferTheChestWaitsForItsTime)
{
    app->userData->gift_id = 0;
    app->userData->online_gift_time = SERVERTIME + 3;
    app->userData->setIsBigGift(0); // makes the hall look for offers again
    const long long before = app->userData->getGold();
    press(hall(), "offer");
    const Ref<ludo::Chest> chest = shown<ludo::Chest>();
    ASSERT_TRUE(chest);
    EXPECT_TRUE(chest->find("time_bg")->visible());
    advance(6);
    tap(chest->find("Node_")->children().at(0));
    ASSERT_TRUE(wait([&] { return app->userData->getGold() > before; }));
    advance(3);
    EXPECT_EQ(textOf(*chest, "reward_coin_text"), "x " + std::to_string(app->userData->getGold() - before));
    tap(chest->find("bg"));
    EXPECT_TRUE(chest->find("time_bg")->visible()) << "until the next one";
    press(*chest, "btn_back");
    EXPECT_FALSE(chest);
}

TEST_F(StoreTest, GoldArrivesThoughTheChestWasClosedBeforeItsAnswer)
{
    const long long before = app->userData->getGold();
    auto* chest = hall().add(std::make_unique<ludo::Chest>(), LobbyPopup::kZ);
    advance(3);
    tap(chest->find("Node_")->children().at(0));
    chest->remove();
    EXPECT_TRUE(wait([&] { return app->userData->getGold() > before; }));
}

} // namespace
