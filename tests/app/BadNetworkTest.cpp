#include "app/Call.h"
#include "app/HostNews.h"
#include "app/host/AndroidHost.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/hall/TeamLobby.h"
#include "app/product/yahtzee/model/BattleSearch.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/network/HttpRpcCode.h"
#include "app/utils/views/match/MatchScene.h"
#include "packages/mvc/Cover.h"
#include "server/lobby/Halls.h"
#include "support/EmptyTable.h"
#include "support/HallTest.h"

namespace {

struct Place {
    enum Kind { Hall, Search, Match } kind;
    int gameId;
    int hid = 0;
    /// Whether the client connects anew when the host app reports a network, even if the line still works.
    bool heedsHost = false;

    friend void PrintTo(const Place& place, std::ostream* out)
    {
        *out << std::array{"hall", "search", "match"}[place.kind] << " of " << Game::find(place.gameId)->name;
    }
};

void tellNetwork(int state)
{
    HostNews::call("qelGlobalOnNetworkStateChanged", {{"state", state}});
}

class BadNetworkTest : public HallTest, public testing::WithParamInterface<Place> {
protected:
    BadNetworkTest() : HallTest(GetParam().gameId) { app->enterHall(); }

    void setOut()
    {
        advance(1);
        if (GetParam().kind == Place::Match)
            sitDown();
        else if (GetParam().kind == Place::Search)
            search();
    }
    void go()
    {
        setOut();
        ASSERT_TRUE(wait([this] { return isThere(); }));
    }
    /// Whether the player is in the hall, search or match that the parameter names, and can go on there.
    bool isThere()
    {
        const bool isMatch = dynamic_cast<MatchScene*>(&running());
        if (GetParam().kind == Place::Search)
            return bool(line());
        const bool isAtTable = isMatch && line() && !app->gameUser->roomPlayers.empty();
        return isMatch == (GetParam().kind == Place::Match) && !running().network_loading && (!isMatch || isAtTable);
    }
    /// The server's end of the player's line.
    std::shared_ptr<server::GameLine> line()
    {
        const std::shared_ptr<server::Table> table = account().table.lock();
        server::Table::Player* player = table ? table->find(app->userData->playerId) : nullptr;
        return player ? player->line.lock() : nullptr;
    }
    void leave()
    {
        const auto findExit = [] {
            for (const char* name : {"btn_home", "btn_back", "btn_close"})
                if (Node* button = running().find(name))
                    return button;
            return static_cast<Node*>(nullptr);
        };
        if (auto* match = dynamic_cast<ludo::TolvaneGameScene*>(&running()))
            match->onMenuItemClick("exit");
        else if (wait([&] { return findExit() != nullptr; }))
            tap(findExit());
        advance(0.6f);
        if (Node* yes = Cover::top() ? Cover::top()->node().find("btn_sure") : nullptr)
            tap(yes);
    }

private:
    void search()
    {
        if (GetParam().gameId == GAME_LUDO_ID)
            return joinTeam();
        if (GetParam().gameId != GAME_YAHTZEE_ID)
            return press("ck_1");
        dev->lobby.makers[GAME_YAHTZEE_ID] = server::Table::make<EmptyTable>;
        yahtzee::BattleSearch::begin(200);
    }
    void joinTeam()
    {
        const server::Terms team{GAME_LUDO_ID, ludo::TeamUp, 100, 1, false, true};
        ludo::TeamLobby::join(dev->lobby.sitDown(*dev->lobby.logIn("omar"), team)->roomId, nullptr, nullptr);
    }
    void sitDown()
    {
        const auto& [kind, gameId, hid, heedsHost] = GetParam();
        const std::string friendsName = "omar " + std::to_string(stage.time()); // a new friend, and so a new table
        server::Terms terms{gameId, hid, 100, 1};
        terms.isPrivate = true;
        const long long room = dev->lobby.sitDown(*dev->lobby.logIn(friendsName), terms)->roomId;
        if (Game::find(gameId)->kind() == Game::OpenGame)
            HttpRpcCode::rpcJoinOpenRoom(room);
        else
            HttpRpcCode::rpcJoinPrivateRoom(room);
    }
};

INSTANTIATE_TEST_SUITE_P(
    Places, BadNetworkTest,
    testing::Values(Place{Place::Hall, GAME_LUDO_ID}, Place{Place::Hall, GAME_YAHTZEE_ID},
                    Place{Place::Hall, GAME_BALOOT_ID}, Place{Place::Hall, GAME_SPY_ID},
                    Place{Place::Search, GAME_LUDO_ID}, Place{Place::Search, GAME_YAHTZEE_ID, 0, true},
                    Place{Place::Search, GAME_BALOOT_ID, 0, true}, Place{Place::Match, GAME_LUDO_ID, 4},
                    Place{Place::Match, GAME_YAHTZEE_ID, 11, true}, Place{Place::Match, GAME_BALOOT_ID, 25},
                    Place{Place::Match, GAME_GUESS_ID, server::kGuessHall, true},
                    Place{Place::Match, GAME_SPY_ID, 28}));

TEST_P(BadNetworkTest, AnEndedSessionLeadsToTheLoginAndBack)
{
    ASSERT_NO_FATAL_FAILURE(go());
    qelGlobalOnSessionExpired();
    advance(1);
    ASSERT_TRUE(running().httpNetErrorAlert);
    tap(running().httpNetErrorAlert->find("btn_sure"));
    advance(1);
    EXPECT_TRUE(isIn("LoginSceneWin"));

    const LoginReply login(
        ask(ACT_LOGIN_CODE, {{"accName", "layla"}, {"password", "any"}, {"gameId", GetParam().gameId}}),
        Call::prepareLogin());
    login.takeAccount();
    hideNews();
    login.follow(login.route());
    EXPECT_TRUE(wait([this] { return !isIn("LoginSceneWin") && isThere(); })) << "the player is back in the old place";
    advance(3);
    EXPECT_TRUE(isThere()) << "and stays there";
}

/// The player goes on with another device, to which the seat belongs from then on.
TEST_P(BadNetworkTest, ADeviceThatThePlayerHasLeftForAnotherKeepsAwayFromTheSeat)
{
    dev->lobby.sendsGuests = false; // whoever searches goes on searching
    ASSERT_NO_FATAL_FAILURE(go());
    server::Account& player = *dev->lobby.logIn("layla");
    const std::shared_ptr<server::Table> table = player.table.lock();
    cutLines();
    if (!table)
        HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return bool(running().httpNetErrorAlert); }));
    EXPECT_EQ(messages().size(), 1u) << "nothing else is to be read";
    cutLines();
    advance(10);
    EXPECT_TRUE(!table || table->find(player.playerId)->line.expired());
    app->leaveWaitingRooms();
    EXPECT_EQ(player.table.lock(), table);
}

/// Only the host app says that the session has ended, and no other device has the seat.
TEST_P(BadNetworkTest, WhoClosesTheClientAfterTheirSessionPaysForNoMatch)
{
    if (GetParam().kind != Place::Search)
        return;
    dev->lobby.sendsGuests = false;
    ASSERT_NO_FATAL_FAILURE(go());
    qelGlobalOnSessionExpired();
    advance(1);
    cutLines();
    advance(1);
    app->leaveWaitingRooms();
    EXPECT_TRUE(account().table.expired());
}

TEST_P(BadNetworkTest, WhoWasAwayGoesOn)
{
    ASSERT_NO_FATAL_FAILURE(go());
    tellNetwork(0);
    cutLines();
    advance(2);
    tellNetwork(1);
    EXPECT_TRUE(wait([this] { return isThere(); })) << "after a time without a network";

    qelGlobalfunctionOnPause();
    cutLines();
    advance(2);
    qelGlobalfunctionOnResume();
    stage.advance(600); // as after the system has frozen the program for ten minutes
    advance(0.5f);
    EXPECT_TRUE(wait([this] { return isThere(); })) << "after a trip to the background";
}

TEST_P(BadNetworkTest, WhoWasAwayForTenMinutesCanPlay)
{
    constexpr double kStep = 0.25;
    ASSERT_NO_FATAL_FAILURE(go());
    qelGlobalfunctionOnPause();
    for (double passed = 0; passed < 600; passed += kStep)
        dev->advance(kStep);
    qelGlobalfunctionOnResume();
    stage.advance(600);
    advance(1);
    const auto readMessage = [this] {
        for (const char* wayOn : {"btn_sure", "btn_lobby"}) // the buttons of a message and of the match's result
            if (Node* button = stage.scene()->find(wayOn))
                return tap(button);
    };
    EXPECT_TRUE(wait([&] {
        readMessage();
        return isThere() || (!dynamic_cast<MatchScene*>(&running()) && !running().network_loading);
    }));
    // A game without a hall leads back to the login. The player sees their new balance only once they have logged in.
    EXPECT_TRUE(wait([this] { return isIn("LoginSceneWin") || app->userData->getGold() == account().gold; }))
        << app->userData->getGold() << " of " << account().gold;
}

TEST_P(BadNetworkTest, WhoTurnsAwayWhileAMatchOpensFindsIt)
{
    setOut();
    ASSERT_TRUE(wait([] { return GetParam().kind != Place::Match || dynamic_cast<MatchScene*>(&running()); }));
    for (int times = 0; times < 2; ++times) {
        qelGlobalfunctionOnPause();
        qelGlobalfunctionOnResume();
        advance(0.4f);
    }
    advance(3);
    EXPECT_TRUE(wait([this] { return isThere(); }));
}

/// On another network, some searches and matches connect again at once. The others keep the old line as long as it
/// works.
TEST_P(BadNetworkTest, AnotherNetworkTakesAnotherLine)
{
    ASSERT_NO_FATAL_FAILURE(go());
    const std::shared_ptr<server::GameLine> old = line();
    tellNetwork(1);
    advance(4);
    EXPECT_TRUE(wait([this] { return isThere(); }));
    EXPECT_EQ(line() != old, GetParam().heedsHost);
    if (line() != old || GetParam().kind == Place::Hall)
        return;
    dev->trouble.late = 1000; // the line is dead, but nobody has closed it
    tellNetwork(1);
    advance(1);
    dev->trouble.late = 0;
    EXPECT_TRUE(wait([&] { return line() != old && isThere(); }));
}

/// When a phone goes over to another network, its host app may speak of the lost one last.
TEST_P(BadNetworkTest, ThePlayerGoesOnWhileTheServerAnswers)
{
    ASSERT_NO_FATAL_FAILURE(go());
    advance(0.1f); // until the scene is on stage
    tellNetwork(1);
    tellNetwork(0);
    const bool isTeam = GetParam().kind == Place::Search && GetParam().gameId == GAME_LUDO_ID; // waits in the hall
    EXPECT_TRUE(running().network_loading || GetParam().kind == Place::Hall || isTeam);
    EXPECT_TRUE(wait([this] { return isThere(); }));
}

TEST_P(BadNetworkTest, NobodyIsHeldWithoutANetwork)
{
    ASSERT_NO_FATAL_FAILURE(go());
    tellNetwork(0);
    advance(1);
    dev->stop();
    advance(10);
    if (GetParam().kind != Place::Hall)
        ASSERT_TRUE(running().network_loading);
    if (running().network_loading) {
        tap(running().network_loading->search([](const Node& node) { return dynamic_cast<const Button*>(&node); }));
        advance(1);
    }
    EXPECT_FALSE(running().network_loading);
    EXPECT_FALSE(dynamic_cast<MatchScene*>(&running()));
    EXPECT_FALSE(yahtzee::BattleSearch::current());
}

TEST_P(BadNetworkTest, NobodyIsHeldByAServerThatTakesLinesAndNeverAnswers)
{
    if (GetParam().kind != Place::Match)
        return;
    ASSERT_NO_FATAL_FAILURE(go());
    dev->trouble.linesDie = true;
    cutLines();
    const double lost = stage.time();
    EXPECT_TRUE(wait([] {
        const Ref<Node>& notice = running().network_loading;
        return notice && notice->search([](const Node& node) { return dynamic_cast<const Button*>(&node); });
    })) << "no way out is offered";
    EXPECT_LT(stage.time() - lost, 15);
}

/// The farewell must reach the server. Otherwise the match may still begin, and cost the player the stake.
TEST_P(BadNetworkTest, WhoLeavesIsOutWhateverTheServerDoes)
{
    if (GetParam().kind != Place::Match)
        return;
    useTable(GetParam().gameId);
    dev->lobby.sendsGuests = false; // without made-up players, no game begins before the player is out
    const std::pair<const char*, std::function<void()>> troubles[] = {
        {"nothing", [] {}},
        {"a server that falls silent", [this] { dev->trouble.matchesLate = 1000; }},
        {"another network, and a dead line",
         [this] {
             dev->trouble.matchesLate = 1000;
             tellNetwork(1);
         }},
        {"a cut line", [this] { cutLines(); }},
    };
    for (const auto& [name, begin] : troubles) {
        SCOPED_TRACE(name);
        ASSERT_NO_FATAL_FAILURE(go());
        const std::shared_ptr<server::Table> table = account().table.lock();
        begin();
        leave();
        advance(1);
        tellNetwork(1); // the phone changes from Wi-Fi to its mobile network
        advance(4);
        EXPECT_FALSE(dynamic_cast<MatchScene*>(&running()));
        dev->trouble = {};
        EXPECT_TRUE(wait([&] { return !table->find(app->userData->playerId); })) << "the server has not heard of it";
        app->enterHall();
    }
}

class GivenUpTest : public HallTest, public testing::WithParamInterface<server::Terms> {
protected:
    GivenUpTest() : HallTest(GetParam().gameId) { app->enterHall(); }
};

/// The player has lost the line, and is in the hall while the match goes on. Once the network is back, they are led
/// back to it.
TEST_P(GivenUpTest, AMatchIsFoundAgainWithTheNetwork)
{
    const std::shared_ptr<server::Table> table = dev->lobby.sitDown(account(), GetParam());
    table->onArrive(*table->find(account().playerId));
    ASSERT_TRUE(wait([&] { return table->hasBegun(); }));
    HostNews::call("qelGlobalOnNetworkStateChanged", {{"state", 1}});
    EXPECT_TRUE(wait([&] { return dynamic_cast<MatchScene*>(&running()) && app->gameUser->room_id == table->roomId; }));
}

INSTANTIATE_TEST_SUITE_P(Matches, GivenUpTest,
                         testing::Values(server::Terms{GAME_BALOOT_ID, 20, 500},
                                         server::Terms{GAME_YAHTZEE_ID, 11, 200}));

class EndedSessionTest : public HallTest, public testing::WithParamInterface<server::Terms> {
protected:
    EndedSessionTest() : HallTest(GetParam().gameId)
    {
        Host::set(std::make_unique<AndroidHost>([](auto&...) { return false; }));
        Platform::uid = "layla";
        table_ = dev->lobby.sitDown(account(), GetParam());
        table_->onArrive(*table_->find(account().playerId));
    }
    ~EndedSessionTest() override { Host::set(nullptr); }

    bool isInMatch() const
    {
        const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
        return table_->hasBegun() && match && match->room().room_id == table_->roomId && match->room().line->isOpen() &&
               !running().network_loading;
    }
    void failOneLogin(server::Trouble::Answers answer = server::Trouble::WebPage)
    {
        dev->whenAsked = [this, answer, logins = std::make_shared<int>()](const json& question) {
            if (toInteger(question, "protocolNo") == ACT_LOGIN_CODE)
                dev->trouble.answers = (*logins)++ ? server::Trouble::Right : answer;
        };
    }

    void endSession(const std::function<void()>& tell)
    {
        session_ = std::exchange(account().sessionId, "ended");
        tell();
        ASSERT_TRUE(wait([] { return bool(running().httpNetErrorAlert); }));
    }
    void readNotice()
    {
        if (const Ref<Node>& notice = running().httpNetErrorAlert)
            tap(notice->find("btn_sure"));
    }
    void readThatTheLoginFailed()
    {
        const auto isTold = [this] {
            const std::vector<std::string> told = messages();
            return std::find(told.begin(), told.end(), clientTexts.get("LOGIN_FAIL")) != told.end();
        };
        ASSERT_TRUE(wait(isTold));
        advance(1);
        tap(Cover::top()->node().find("btn_sure"));
        advance(0.1f);
    }
    bool isBack() const { return app->userData->sessionId != session_ && isInMatch(); }

    const std::pair<const char*, std::function<void()>> messengers[2] = {
        {"the web server", [] { HttpRpcCode::updatePlayerInfo(); }},
        {"the host alone", qelGlobalOnSessionExpired},
    };

private:
    std::shared_ptr<server::Table> table_;
    std::string session_;
};

TEST_P(EndedSessionTest, ThePlayerIsBackInTheMatchThoughTheFirstLoginFails)
{
    app->enterLoginScene();
    ASSERT_TRUE(wait([this] { return isInMatch(); }));
    for (const auto& [who, tell] : messengers) {
        SCOPED_TRACE(who);
        endSession(tell);
        failOneLogin();
        const double lost = stage.time();
        readNotice();
        ASSERT_TRUE(wait([this] { return isBack(); }));
        EXPECT_LT(stage.time() - lost, 5);
        advance(2);
        EXPECT_TRUE(isInMatch());
    }
}

TEST_P(EndedSessionTest, WhoReadsThatTheLoginHasFailedTriesAgain)
{
    app->enterLoginScene();
    ASSERT_TRUE(wait([this] { return isInMatch(); }));
    for (const auto answer : {server::Trouble::Lost, server::Trouble::Refused, server::Trouble::Wordless}) {
        SCOPED_TRACE(answer);
        AlertView::show({"", "something else"}, AlertView::Question);
        endSession(qelGlobalOnSessionExpired);
        failOneLogin(answer);
        readNotice();
        readThatTheLoginFailed();
        ASSERT_TRUE(wait([this] { return isBack(); }));
        advance(2);
    }
}

TEST_P(EndedSessionTest, WhoseLoginHasFailedThreeTimesMayLeave)
{
    app->enterLoginScene();
    ASSERT_TRUE(wait([this] { return isInMatch(); }));
    endSession(qelGlobalOnSessionExpired);
    dev->trouble.answers = server::Trouble::Refused;
    readNotice();
    for (int times = 0; times < 3; ++times) {
        EXPECT_FALSE(stage.ended());
        readThatTheLoginFailed();
    }
    EXPECT_TRUE(stage.ended());
}

/// The session has ended. Before the player logs in anew, a lost line, another network or a trip to the background may
/// make the client connect to the game server.
TEST_P(EndedSessionTest, ThePlayerIsBackInTheMatchWhateverComesBeforeTheLogin)
{
    app->enterLoginScene();
    ASSERT_TRUE(wait([this] { return isInMatch(); }));
    const std::pair<const char*, std::function<void()>> events[] = {
        {"a trip to the background",
         [] {
             qelGlobalfunctionOnPause();
             qelGlobalfunctionOnResume();
         }},
        {"another network", [] { tellNetwork(1); }},
        {"a cut line", [this] { cutLines(); }},
    };
    for (const auto& [who, tell] : messengers)
        for (const bool hasTried : {false, true})
            for (const auto& [what, happen] : events) {
                SCOPED_TRACE(std::string(what) +
                             (hasTried ? " after a login that has failed, told by " : ", told by ") + who);
                endSession(tell);
                if (hasTried) {
                    failOneLogin();
                    readNotice();
                    advance(1);
                }
                happen();
                advance(5);
                ASSERT_TRUE(wait([this] {
                    readNotice();
                    return isBack();
                }));
                advance(2);
            }
}

INSTANTIATE_TEST_SUITE_P(Matches, EndedSessionTest,
                         testing::Values(server::Terms{GAME_LUDO_ID, ludo::FourPlayers, 100, 1},
                                         server::Terms{GAME_YAHTZEE_ID, 11, 200},
                                         server::Terms{GAME_BALOOT_ID, 20, 500},
                                         server::Terms{GAME_GUESS_ID, server::kGuessHall},
                                         server::Terms{GAME_SPY_ID, 28, 200}));

class AwayTest : public HallTest {
protected:
    AwayTest() : HallTest(GAME_LUDO_ID) {}

    void beAway(double seconds)
    {
        constexpr double kStep = 0.1;
        qelGlobalfunctionOnPause();
        for (double passed = 0; passed < seconds; passed += kStep)
            dev->advance(kStep);
        qelGlobalfunctionOnResume();
    }
};

TEST_F(AwayTest, AMatchThatHasBegunMeanwhileShowsWhatItHasCost)
{
    constexpr int kTwoPlayers = 1;
    app->enterHall();
    const long long before = account().gold;
    HttpRpcCode::rpcJoinRoom(kTwoPlayers, 100, 1, false);
    ASSERT_TRUE(wait([] { return dynamic_cast<MatchScene*>(&running()) && !app->gameUser->roomPlayers.empty(); }));
    beAway(10);
    const double back = stage.time();
    EXPECT_EQ(account().gold, before - 100);
    EXPECT_TRUE(wait([&] { return app->userData->getGold() == account().gold; }));
    EXPECT_LT(stage.time() - back, 5);
}

} // namespace
