#include "app/utils/network/Claims.h"
#include "app/GameIds.h"
#include "app/HostNews.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"

#include <thread>

namespace {

using Requests = std::vector<int>;

class ClaimsTest : public AppTest {
protected:
    ClaimsTest()
    {
        for (const char* kind : {"paid_", "ordered_"})
            Preferences::remove(kind + std::to_string(7001));
        logIn();
    }

    void pay(int product)
    {
        Platform::startPay(product, nullptr);
        phone.answer({{"result", 1}}, "callback");
    }
    void startAnew(long long playerId, int giftId = 0)
    {
        Preferences::load();
        app->userData = std::make_unique<UserData>(playerId, 42, "another session");
        app->userData->gift_id = giftId;
        Claims::claimAfterLogin();
    }
    /// Waits for at least `count` new requests and for their answers. Returns all requests since the last call. No time
    /// passes for the client meanwhile, however slow this machine is: the next claim goes out after a pause.
    Requests asked(size_t count)
    {
        const auto isAnswered = [](int request) { return !HttpRequest{request, HttpRequest::Credits}.isLocked(); };
        const std::vector<int> claims{ACT_RECHARGE_CALLBACK_CODE, ACT_CORBAN_PAY_CODE, ACT_BIGPACKAGE_PAY_CODE,
                                      ACT_GUIDE_GET_AWARDS_CODE};
        eventually([&] {
            advance(0);
            return server.requests().size() >= heard_ + count && std::all_of(claims.begin(), claims.end(), isAnswered);
        });
        for (int i = 0; i < 20; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            advance(0);
        }
        Requests requests;
        for (; heard_ < server.requests().size(); ++heard_)
            requests.push_back(int(toInteger(sent(heard_), "protocolNo")));
        return requests;
    }

    const HttpServer::Answer credited = answerOf({{"responseData", {{"code", 200}, {"gold", 900}}}});
    StandInHost phone{StandInHost::Ios};

private:
    size_t heard_ = 0;
};

TEST_F(ClaimsTest, EachPackHasItsRequests)
{
    server.answer(kPath, {credited});
    app->userData->gift_id = 16;
    const std::pair<int, Requests> cases[] = {{7, {1048}}, {13, {}}, {14, {1060}}, {15, {1060}}, {16, {1048, 2010}}};
    for (const auto& [product, requests] : cases) {
        pay(product);
        EXPECT_EQ(asked(requests.size()), requests) << product;
        advance(100);
        EXPECT_EQ(asked(0), Requests()) << product << " has been credited";
    }
    app->userData->gift_id = 13;
    pay(13);
    EXPECT_EQ(asked(1), Requests{2010});
}

TEST_F(ClaimsTest, WhatWasLostIsClaimedAgainUntilTheServerHasAnswered)
{
    const std::pair<const char*, HttpServer::Answer> badDays[] = {
        {"the server is down", {500, ""}}, {"no reply", {200, "", "", 0, 0}}, {"a hotel's page", {200, "<html>"}}};
    const std::pair<const char*, std::function<void()>> chances[] = {
        {"a pause", [this] { advance(3.5f); }},
        {"the network is back", [] { HostNews::call("qelGlobalOnNetworkStateChanged", R"({"state":1})"); }},
        {"the player is back",
         [] {
             HostNews::call("qelGlobalfunctionOnPause");
             HostNews::call("qelGlobalfunctionOnResume");
         }},
        {"a new start", [this] { startAnew(7001); }}};
    for (const auto& [day, lost] : badDays)
        for (const auto& [chance, comes] : chances) {
            app->userData->setGold(0);
            server.answer(kPath, {lost, credited});
            pay(7);
            EXPECT_EQ(asked(1), Requests{1048}) << day;
            EXPECT_TRUE(Claims::isWaiting(ACT_RECHARGE_CALLBACK_CODE)) << day;
            comes();
            EXPECT_EQ(asked(1), Requests{1048}) << day << ", " << chance;
            EXPECT_EQ(app->userData->getGold(), 900) << day << ", " << chance;
            advance(100);
            startAnew(7001);
            EXPECT_EQ(asked(0), Requests()) << "nothing is credited twice";
        }
}

TEST_F(ClaimsTest, APhoneThatWakesBeforeItsNetworkAsksAgainSoon)
{
    server.answer(kPath, {{500, ""}});
    pay(7);
    EXPECT_EQ(asked(1), Requests{1048});
    for (float pause : {3.1f, 6.1f, 12.1f, 24.1f}) {
        advance(pause);
        EXPECT_EQ(asked(1), Requests{1048}) << pause;
    }
    HostNews::call("qelGlobalfunctionOnPause");
    HostNews::call("qelGlobalfunctionOnResume");
    EXPECT_EQ(asked(1), Requests{1048});
    server.answer(kPath, {credited});
    advance(3.1f);
    EXPECT_EQ(asked(1), Requests{1048});
    EXPECT_EQ(app->userData->getGold(), 900);
}

TEST_F(ClaimsTest, TheLessonsPrizeIsAskedForUntilAnyAnswerComesInItsOwnGame)
{
    Platform::gameId = GAME_YAHTZEE_ID;
    server.answer(kPath, {{500, ""}, answerOf({{"responseData", {{"code", 300}, {"msg", "You have had it."}}}})});
    Claims::claimLessonPrize();
    EXPECT_EQ(asked(1), Requests{ACT_GUIDE_GET_AWARDS_CODE});
    Platform::gameId = GAME_LUDO_ID;
    startAnew(7001);
    EXPECT_EQ(asked(1).at(0), ACT_GUIDE_GET_AWARDS_CODE);
    EXPECT_EQ(sent(1)["gameId"], GAME_YAHTZEE_ID) << "the server would give Ludo's prize";
    EXPECT_TRUE(messages().empty()) << "the player knows";
    startAnew(7001);
    EXPECT_EQ(asked(0), Requests());
}

TEST_F(ClaimsTest, WhoWasNotThereWhenTheHostWasPaidAsksAfterTheNextLogin)
{
    server.answer(kPath, {credited});
    const std::pair<int, Requests> cases[] = {{7, {1048}}, {14, {}}, {16, {1048}}};
    for (const auto& [product, requests] : cases) {
        app->userData->gift_id = 16;
        Platform::startPay(product, nullptr);
        startAnew(7002);
        EXPECT_EQ(asked(0), Requests()) << "another account";
        startAnew(7001);
        EXPECT_EQ(asked(requests.size()), requests) << product << ": a pack is only claimed when the host was paid";
    }
    Platform::startPay(7, nullptr);
    phone.answer({{"result", 0}}, "callback");
    startAnew(7001);
    EXPECT_EQ(asked(0), Requests()) << "the payment was cancelled";

    answer({{{"code", 300}, {"msg", "There is no such order."}}});
    Platform::startPay(7, nullptr);
    startAnew(7001);
    EXPECT_EQ(asked(1), Requests{1048});
    EXPECT_TRUE(messages().empty()) << "it would show after each login";
}

TEST_F(ClaimsTest, WhatAHostHasTakenWithoutAWordIsClaimedInTheSameSession)
{
    server.answer(kPath, {credited});
    Platform::startPay(7, nullptr);
    EXPECT_EQ(asked(0), Requests()) << "the player may still choose how to pay";
    for (float pause : {30, 60, 120}) {
        advance(pause + 0.5f);
        EXPECT_EQ(asked(1), Requests{1048}) << pause;
    }
    phone.answer({{"result", 1}}, "callback");
    EXPECT_EQ(asked(1), Requests{1048});
    for (int i = 0; i < 3; ++i)
        advance(300);
    EXPECT_EQ(asked(0), Requests()) << "the host has answered";
}

TEST_F(ClaimsTest, AHostThatSaysPaidTwiceWasPaidOnce)
{
    server.answer(kPath, {credited});
    pay(14);
    phone.answer({{"result", 1}}, "callback");
    EXPECT_EQ(asked(1), Requests{1060});
}

TEST_F(ClaimsTest, NobodyClaimsWhatAnotherAccountHasPaidFor)
{
    server.answer(kPath, {{500, ""}, credited});
    pay(7);
    pay(7);
    asked(1);
    startAnew(7002);
    advance(100);
    EXPECT_EQ(asked(0), Requests());
    startAnew(7001);
    EXPECT_EQ(asked(2), (Requests{1048, 1048})) << "one for each payment";
}

TEST_F(ClaimsTest, WhatIsRefusedIsClaimedAgainAndAgainWithoutAWord)
{
    struct Case {
        int product, request, refusal;
    };
    for (const auto& [product, request, refusal] : {Case{7, 1048, 500}, Case{14, 1060, 705}, Case{13, 2010, 1000}}) {
        app->userData->gift_id = 13;
        answer({{{"code", refusal}, {"msg", "Not yet."}}});
        pay(product);
        EXPECT_EQ(asked(1), Requests{request});
        EXPECT_EQ(messages().size(), 1u) << "the player has just paid";
        AlertView::clear();
        for (float pause : {3, 6}) {
            advance(pause + 0.5f);
            EXPECT_EQ(asked(1), Requests{request}) << pause;
        }
        for (float pause : {12, 24, 48}) {
            advance(pause - 5);
            EXPECT_EQ(asked(0), Requests()) << pause;
            advance(5.5f);
            EXPECT_EQ(asked(1), Requests{request}) << pause;
        }
        EXPECT_TRUE(Claims::isWaiting(request)) << "nobody buys it twice";
        startAnew(7001);
        EXPECT_EQ(asked(1), Requests{request});
        EXPECT_TRUE(messages().empty());
        server.answer(kPath, {credited});
        advance(3.5f);
        EXPECT_EQ(asked(1), Requests{request});
        EXPECT_FALSE(Claims::isWaiting(request));
    }
}

TEST_F(ClaimsTest, WithoutAnAnswerTheAccountTellsWhetherAPackHasArrived)
{
    struct Case {
        int product;
        json player;
        Requests then;
    };
    const Case cases[] = {
        {14, {{"zsj_gift", 1}, {"gift_id", 16}}, {1001}},
        {15, {{"zsj_gift", 0}, {"gift_id", 16}}, {1001, 1060}},
        {13, {{"gift_id", 16}}, {1001}},
        {13, json::object(), {1001}},
        {13, {{"zsj_gift", 1}, {"gift_id", 13}}, {1001, 2010}},
    };
    for (const Case& c : cases)
        for (bool isEnded : {false, true}) {
            app->userData->gift_id = 13;
            const json account{{"code", 200}, {"player", c.player}};
            server.answer(kPath, {{500, ""}, {500, ""}, answerOf({{"responseData", account}}), credited});
            pay(c.product);
            asked(1);
            advance(3.5f);
            EXPECT_EQ(asked(1), Requests{1001}) << "which is lost, too";
            if (isEnded)
                startAnew(7001);
            else
                advance(6.5f);
            EXPECT_EQ(asked(c.then.size()), c.then) << c.product << c.player;
            startAnew(7001);
            advance(100);
            EXPECT_EQ(asked(0), Requests()) << c.product << c.player;
        }
}

TEST_F(ClaimsTest, APackIsThatOfTheHallInWhichItWasOnOffer)
{
    constexpr int kDicePack = 13, kLudoPack = 16;
    app->userData->gameId = GAME_YAHTZEE_ID;
    app->userData->gift_id = kDicePack;
    Platform::gameId = GAME_LUDO_ID; // the player is at a friend's table of another game
    const json account{{"code", 200}, {"player", {{"gift_id", kDicePack}, {"lv", 9}}}};
    server.answer(kPath, {{500, ""}, answerOf({{"responseData", account}}), credited});
    pay(kDicePack);
    asked(1);
    startAnew(7001, kLudoPack);
    EXPECT_EQ(asked(2), (Requests{1001, 2010}));
    for (size_t request = 0; request < 3; ++request)
        EXPECT_EQ(sent(request)["gameId"], GAME_YAHTZEE_ID) << request;
    EXPECT_EQ(app->userData->getLevel(), 0) << "the player is in another game's hall now";
    EXPECT_FALSE(app->userData->getIsBigGift()) << "Ludo's pack can still be bought";
}

TEST_F(ClaimsTest, AnotherPackCanBeBoughtWhileTheLastOneIsOnItsWay)
{
    app->userData->gift_id = 13;
    answer({{{"code", 500}}});
    pay(13);
    asked(1);
    EXPECT_TRUE(Claims::isWaiting(ACT_BIGPACKAGE_PAY_CODE));
    app->userData->gift_id = 16;
    EXPECT_FALSE(Claims::isWaiting(ACT_BIGPACKAGE_PAY_CODE));
    server.answer(kPath, {credited});
    advance(3.5f);
    EXPECT_EQ(asked(1), Requests{2010}) << "what was refused has not arrived";
}

TEST_F(ClaimsTest, WhatEarlierVersionsHaveNotedIsClaimed)
{
    struct Case {
        const char* paid;
        int ordered;
        Requests requests;
    };
    const Case cases[] = {
        {"[1048,1048]", 0, {1048, 1048}}, {"[]", 2, {1048}},           {"", 1, {1048}},
        {"[1060]", 0, {1001, 1060}},      {"[2010]", 0, {1001, 2010}}, {"[1001]", 0, {1001}},
    };
    for (const Case& c : cases) {
        Preferences::setText("paid_7001", c.paid);
        Preferences::setNumber("ordered_7001", c.ordered);
        Preferences::save();
        server.answer(kPath, {credited});
        startAnew(7001, 13);
        EXPECT_EQ(asked(c.requests.size()), c.requests) << c.paid << c.ordered;
        startAnew(7001);
        EXPECT_EQ(asked(0), Requests()) << c.paid << c.ordered;
    }
}

TEST_F(ClaimsTest, AHostThatSaysNoTwiceEndsOneOrder)
{
    server.answer(kPath, {credited});
    Platform::startPay(7, nullptr);
    const HostReply first = phone.later("callback");
    Platform::startPay(8, nullptr);
    first({{"result", 0}});
    first({{"result", "no"}});
    startAnew(7001);
    EXPECT_EQ(asked(1), Requests{1048}) << "the other one may have been paid";
}

TEST_F(ClaimsTest, WithoutASessionTheNextLoginClaims)
{
    server.answer(kPath, {answerOf({{"status", -3}}), credited});
    pay(7);
    asked(1);
    advance(100);
    EXPECT_EQ(asked(0), Requests());
    startAnew(7001);
    EXPECT_EQ(asked(1), Requests{1048});
}

} // namespace
