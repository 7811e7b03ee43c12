#include "app/utils/network/Claims.h"
#include "app/HostNews.h"
#include "support/AppTest.h"
#include "support/StandInHost.h"

#include <thread>

namespace {

using Requests = std::vector<int>;

/// Somebody whose host takes every payment, while the server has its bad days.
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
    /// The client was killed, and somebody logs in.
    void startAnew(long long playerId)
    {
        Preferences::load();
        app->userData = std::make_unique<UserData>(playerId, 42, "another session");
        Claims::claimAfterLogin();
    }
    /// Requests that have come since the last call, once there are so many and their answers have been read.
    Requests asked(size_t count)
    {
        wait([&] { return server.requests().size() >= heard_ + count; });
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
        {"a pause", [this] { advance(31); }},
        {"the network is back", [] { HostNews::call("qelGlobalOnNetworkStateChanged", R"({"state":1})"); }},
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
    EXPECT_EQ(asked(0), Requests()) << "he has changed his mind";

    answer({{{"code", 300}, {"msg", "There is no such order."}}});
    Platform::startPay(7, nullptr);
    startAnew(7001);
    EXPECT_EQ(asked(2), (Requests{1048, 1001}));
    EXPECT_TRUE(messages().empty()) << "he would read it after each login";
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

TEST_F(ClaimsTest, ARefusedClaimMayHaveArrivedBefore)
{
    for (int refusal : {500, 705, 1000}) {
        server.answer(kPath, {{500, ""}, answerOf({{"responseData", {{"code", refusal}}}}), credited});
        pay(14);
        EXPECT_EQ(asked(1), Requests{1060});
        advance(31);
        EXPECT_EQ(asked(2), (Requests{1060, 1001})) << refusal;
        EXPECT_FALSE(Claims::isWaiting(ACT_CORBAN_PAY_CODE)) << refusal;
    }
}

TEST_F(ClaimsTest, APackThatIsRefusedAtOnceIsClaimedAgainAfterTheNextLogin)
{
    server.answer(kPath, {answerOf({{"responseData", {{"code", 1000}}}}), credited});
    pay(14);
    EXPECT_EQ(asked(2), (Requests{1060, 1001}));
    EXPECT_TRUE(Claims::isWaiting(ACT_CORBAN_PAY_CODE)) << "nobody buys it twice";
    startAnew(7001);
    EXPECT_EQ(asked(1), Requests{1060});
    EXPECT_FALSE(Claims::isWaiting(ACT_CORBAN_PAY_CODE));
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
