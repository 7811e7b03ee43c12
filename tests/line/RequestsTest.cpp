#include "app/product/ludo/model/Requests.h"
#include "app/Game.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/ludo/common/LudoEntries.h"
#include "app/product/spy/model/Requests.h"
#include "app/product/yahtzee/model/Account.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/network/Claims.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "support/AppTest.h"

namespace {

using Lines = std::vector<std::string>;

struct Room : BaseUser {
    Room(long long playerId, long long aid, std::string sessionId, int game)
        : BaseUser(playerId, aid, std::move(sessionId)), game(game)
    {
    }
    void setRoomType(int newType) override { type = newType; }
    int game;
    int type = 0;
};

class RequestsTest : public AppTest {
protected:
    RequestsTest()
    {
        logIn();
        for (int gameId : {GAME_LUDO_ID, GAME_BALOOT_ID, GAME_SPY_ID}) {
            Game game = *Game::find(gameId);
            game.room = [gameId](long long playerId, long long aid, const std::string& sessionId) {
                return std::make_shared<Room>(playerId, aid, sessionId, gameId);
            };
            game.match = [this](const GameEntryArgs& args) {
                heard.push_back("enter " + Game::find(args.gameId)->name + " " + std::to_string(args.hid));
                entered = args;
            };
            Game::replace(game);
        }
    }

    HttpRpcCode::Callback note(const char* what)
    {
        return [this, what] { heard.push_back(what); };
    }
    Room& room() { return dynamic_cast<Room&>(*app->gameUser); }
    /// Makes the request in `call`, answers it with `result`, and waits until the client has dealt with the reply.
    void run(const json& result, const std::function<void()>& call)
    {
        heard.clear();
        AlertView::clear();
        const size_t before = server.requests().size();
        answer({result});
        call();
        ASSERT_TRUE(wait([&] { return server.requests().size() > before; }));
        hearAll();
    }
    /// Waits until the replies to all requests so far have been dealt with.
    void hearAll()
    {
        bool after = false;
        Http::post(0, nullptr, nullptr, nullptr, false, [&](long long) { after = true; });
        ASSERT_TRUE(wait([&] { return after; }));
    }

    /// True for requests that the player has not caused: those that the client sends by itself, and that of hearAll().
    static bool isQuestion(long long request)
    {
        return request == 0 || request == ACT_UPDATE_PLAYER_BASE_CODE || request == ACT_GET_PLAYING_ROOM_INFO_CODE;
    }
    size_t orders()
    {
        size_t count = 0;
        for (size_t i = 0; i < server.requests().size(); ++i) {
            const long long request = toInteger(sent(i), "protocolNo");
            count += !isQuestion(request);
        }
        return count;
    }

    Lines heard;
    GameEntryArgs entered;
};

json joined(int serverGame, int roomGame)
{
    return {{"code", 200},
            {"gold", 70},
            {"gameServer", {{"url", "here"}, {"port", 9000}, {"game_id", serverGame}}},
            {"room", {{"room_id", "55"}, {"hid", 3}, {"game_id", roomGame}, {"play", 2}, {"room_ante", 100}}}};
}

TEST_F(RequestsTest, JoiningARoomLeadsIntoItsGame)
{
    run(joined(3, 3), [&] { HttpRpcCode::rpcJoinRoom(25, 500, 1, std::nullopt, note("before")); });
    EXPECT_EQ(sent()["requestData"], (json{{"playerId", 7001}, {"hid", 25}, {"ante", 500}, {"play_model", 1}}));
    EXPECT_EQ(heard, (Lines{"before", "enter baloot 3"}));
    EXPECT_EQ(entered.ante, 500) << "as asked, not as answered";
    EXPECT_EQ(room().game, GAME_BALOOT_ID);
    EXPECT_EQ(room().room_id, 55);
    EXPECT_EQ(room().type, 3);
    EXPECT_EQ(room().room_ante, 100);

    run(joined(2, 3), [&] { HttpRpcCode::rpcJoinPrivateRoom(55); });
    EXPECT_EQ(heard, (Lines{"enter ludo 3"}));
    EXPECT_EQ(room().game, GAME_LUDO_ID) << "the server's game decides";

    run(joined(5, 5), [&] { spy::Requests::playAnywhere(); });
    EXPECT_EQ(heard, (Lines{"enter spy 3"}));
    EXPECT_EQ(app->userData->getGold(), 70);

    run(joined(5, 5), [] { HttpRpcCode::rpcJoinPrivateRoom(55); });
    EXPECT_EQ(heard, (Lines{"enter spy 3"})) << "the player's running match";
    run(joined(2, 2), [] { HttpRpcCode::rpcJoinOpenRoom(55); });
    EXPECT_EQ(heard, (Lines{"enter ludo 3"}));

    run({{"code", 200}, {"room", json::object()}}, [] { HttpRpcCode::rpcJoinRoom(1, 1, 1, true); });
    EXPECT_EQ(heard, Lines());
    EXPECT_EQ(messages(), Lines{clientTexts.get("LOGIN_FAULT_NOT_ROOM")});

    ludo::enterOffline("");
    EXPECT_EQ(AppBase::getRunningScene()->name(), "TolvaneOfflineScene");
    EXPECT_EQ(app->gameUser->room_id, 999999);
}

TEST_F(RequestsTest, AChallengeOrAStageWithoutARoomLeadsBackToTheHall)
{
    Platform::gameId = GAME_YAHTZEE_ID;
    const std::function<void()> games[] = {[] { yahtzee::Requests::challenge(7002); },
                                           [] { yahtzee::Requests::playStage(1, 6, 5001); }};
    for (const auto& play : games) {
        const Ref<Node> before = AppBase::getRunningScene();
        run({{"code", 200}}, play);
        EXPECT_FALSE(before);
        ASSERT_TRUE(AppBase::getRunningScene());
        EXPECT_EQ(AppBase::getRunningScene()->name(), "YahtzeeHallScene");
        EXPECT_EQ(messages(), Lines());
    }
}

TEST_F(RequestsTest, EachEndIsHeardOnce)
{
    const auto refusal = [](int code, const char* text) {
        return answerOf({{"responseData", {{"code", code}, {"msg", text}}}});
    };
    const Lines unreachable{clientTexts.get("LUDO_UH_ON"), clientTexts.get("NOT_ABLE_TO_CONNECT")};
    const Lines relogin{"No login for a long time, or logined in another device"};
    struct End {
        const char* what;
        HttpServer::Answer answer;
        Lines heard;
        /// What the player then reads on the screen: `read` if they have waited for the answer, `readMeanwhile` if the
        /// request ran in the background.
        Lines read, readMeanwhile;
    };
    const End ends[] = {
        {"it has worked", refusal(200, ""), {"done", "over 200"}, {}, {}},
        {"the server refuses", refusal(500, "Full"), {"otherwise", "over 500"}, {"Full"}, {}},
        {"or says so with its own code", refusal(1000, "Closed"), {"otherwise", "over 1000"}, {"Closed"}, {}},
        {"or with the other one", refusal(705, "Too late"), {"otherwise", "over 705"}, {"Too late"}, {}},
        {"or without a word", refusal(705, ""), {"otherwise", "over 705"}, {}, {}},
        {"the player cannot afford it", refusal(600, "Poor"), {"shortage", "over 600"}, {}, {}},
        {"no answer", {500, ""}, {"otherwise", "over 0"}, unreachable, {}},
        {"a hotel's page", {200, "<html>"}, {"otherwise", "over 0"}, {"Network error"}, {}},
        {"the session has ended", answerOf({{"status", -3}}), {"otherwise", "over -3"}, relogin, relogin},
    };
    for (const End& end : ends)
        for (const bool isAwaited : {true, false}) {
            SCOPED_TRACE(end.what);
            heard.clear();
            server.answer(kPath, {end.answer});
            app->userData->hasEnded = false;
            HttpRequest request{1};
            request.shown = isAwaited ? HttpRequest::WaitingView : HttpRequest::Nothing;
            request.whenOver = [this](long long code) { heard.push_back("over " + std::to_string(code)); };
            request.shortage = note("shortage");
            request.otherwise = note("otherwise");
            request.done = updateParts(note("done"));
            request.post();
            ASSERT_TRUE(wait([&] { return heard.size() >= end.heard.size(); }));
            EXPECT_EQ(heard, end.heard);
            EXPECT_EQ(messages(), isAwaited ? end.read : end.readMeanwhile);
            AlertView::clear();
            advance(0);
        }

    run({{"code", 600}, {"msg", "Poor"}}, [&] { HttpRequest{1, HttpRequest::Asks, {}, nullptr, note("told")}.post(); });
    EXPECT_EQ(heard, Lines{"told"}) << "without a `shortage`";
    EXPECT_EQ(messages(), Lines{"Poor"});

    HttpRequest order{1, HttpRequest::Orders, {}, updateParts(note("bought")), note("under way")};
    run({{"code", 200}}, [&] {
        order.post();
        order.post();
    });
    EXPECT_EQ(heard, (Lines{"under way", "bought"}));
}

TEST_F(RequestsTest, RepliesUpdateTheAccount)
{
    Platform::gameId = GAME_YAHTZEE_ID;
    UserData& account = *app->userData;
    account.setGuide(7);
    run({{"code", 200},
         {"account", {{"gold", 5}}},
         {"player", {{"lv", 4}, {"guide", 2}}},
         {"matchInfo", {{"match_id", 8}}}},
        [&] { HttpRpcCode::updatePlayerInfo(note("done")); });
    EXPECT_EQ(heard, (Lines{"done"}));
    EXPECT_EQ(account.getGold(), 5);
    EXPECT_EQ(account.getLevel(), 4);
    EXPECT_EQ(account.getGuide(), 7) << "the client is ahead";
    EXPECT_EQ(account.of<baloot::Account>().matchId(), 8);

    run({{"code", 200}, {"gold", 0}, {"diamonds", 30}, {"zsj_gift", "1"}}, [&] {
        Claims::end({7001, 0, 0, {ACT_CORBAN_PAY_CODE}}, true);
    });
    EXPECT_EQ(account.getGold(), 5);
    EXPECT_EQ(account.getDiamonds(), 30);
    EXPECT_FALSE(account.getIsGetCorbanGift());

    account.setIsGetFirstRecharge(2);
    run({{"code", 200}, {"diamonds", 31}}, [] { Claims::end({7001, 0, 0, {ACT_RECHARGE_CALLBACK_CODE}}, true); });
    EXPECT_EQ(account.getDiamonds(), 31);
    EXPECT_EQ(account.getIsGetFirstRecharge(), 0);

    int found = 0;
    const auto findMatch = [&] { HttpRpcCode::rpcFindMatch([&](const json&) { ++found; }); };
    run({{"code", 200}, {"gameServer", {{"url", "here"}, {"port", 1}}}}, findMatch);
    EXPECT_EQ(found, 1);
    run({{"code", 200}, {"gameServer", json::array()}, {"room", json::array()}}, findMatch);
    EXPECT_EQ(found, 1) << "there is none";

    run({{"code", 200}, {"gold", 9}}, [&] {
        ludo::Requests::buyBooster(3001);
        app->userData.reset(); // the session ends while the reply is on its way
    });
}

TEST_F(RequestsTest, WhatHasBeenBoughtMeanwhileIsKept)
{
    const auto accountWith = [](int gold, const json& pets) {
        return answerOf({{"responseData",
                          {{"code", 200}, {"account", {{"gold", gold}}}, {"player", {{"lv", 1}, {"petList", pets}}}}}});
    };
    HttpServer::Answer old = accountWith(1000, json::array());
    old.delay = 0.3;
    const json bought{{"code", 200}, {"gold", 400}, {"petList", {5012}}};
    server.answer(kPath, {old, answerOf({{"responseData", bought}}), accountWith(400, {5012})});
    HttpRpcCode::updatePlayerInfo(note("read"));
    ASSERT_TRUE(wait([&] { return server.requests().size() == 1; }));
    yahtzee::Requests::buyItem(5012, false, {}, note("bought"));
    ASSERT_TRUE(wait([&] { return heard.size() == 2; }));
    EXPECT_EQ(heard, (Lines{"bought", "read"}));
    EXPECT_EQ(app->userData->getGold(), 400);
    EXPECT_TRUE(app->userData->of<yahtzee::Account>().hasPet(5012));

    const size_t before = server.requests().size();
    server.answer(kPath, {old, accountWith(300, {5012})});
    HttpRpcCode::updatePlayerInfo(note("first"));
    ASSERT_TRUE(wait([&] { return server.requests().size() > before; }));
    HttpRpcCode::updatePlayerInfo(note("second"));
    ASSERT_TRUE(wait([&] { return heard.size() == 4; }));
    EXPECT_EQ(app->userData->getGold(), 300) << "the answer that was written first comes last";
}

TEST_F(RequestsTest, ASecondTapAsksNothingUntilTheRequestIsOver)
{
    auto join = [] { HttpRpcCode::rpcJoinRoom(25, 500, 1, std::nullopt); };
    auto joinFriends = [] { HttpRpcCode::rpcJoinPrivateRoom(55); };
    auto buy = [] { yahtzee::Requests::buyItem(7, true, {}, nullptr); };
    auto buyOther = [] { yahtzee::Requests::buyItem(8, true, {}, nullptr); };
    auto read = [] { HttpRpcCode::rpcGetProfile(5, nullptr, nullptr); };
    struct Case {
        const char* what;
        std::function<void()> first, second;
        size_t asked;
    };
    const Case cases[] = {
        {"one thing bought twice", buy, buy, 1},
        {"two things", buy, buyOther, 2},
        {"a table and a friend's", join, joinFriends, 1},
        {"a table and a purchase", join, buy, 2},
        {"somebody's record", read, read, 2},
    };
    const HttpServer::Answer endings[] = {answerOf({{"responseData", {{"code", 500}}}}),
                                          answerOf({{"responseData", {{"code", 705}}}}),
                                          {500, ""},
                                          {200, "<html>"}};
    for (const Case& c : cases)
        for (const HttpServer::Answer& ending : endings) {
            SCOPED_TRACE(c.what);
            const size_t before = orders();
            server.answer(kPath, {ending});
            c.first();
            c.second();
            ASSERT_TRUE(wait([&] { return orders() >= before + c.asked; }));
            hearAll();
            EXPECT_EQ(orders(), before + c.asked);
        }
}

} // namespace
