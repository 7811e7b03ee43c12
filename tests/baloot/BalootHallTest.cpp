#include "app/Call.h"
#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/model/Requests.h"
#include "app/product/baloot/views/guide/BalootGuide.h"
#include "app/product/baloot/views/guide/Hints.h"
#include "app/product/baloot/views/hall/PrivateTable.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/race/FinalStandings.h"
#include "app/product/baloot/views/race/TournamentSignUp.h"
#include "app/product/baloot/views/rank/TournamentRules.h"
#include "app/utils/event/GameEvent.h"
#include "app/utils/views/common/AutoScrollView.h"
#include "app/utils/views/lobby/Balance.h"
#include "app/utils/views/lobby/League.h"
#include "app/utils/views/lobby/Offer.h"
#include "app/utils/views/lobby/Rules.h"
#include "app/utils/views/lobby/Settings.h"
#include "app/utils/views/lobby/Shortage.h"
#include "app/utils/views/match/InvitationStrip.h"
#include "support/LessonTest.h"

namespace baloot {

namespace {

class BalootHallTest : public LessonTest<HallTest> {
protected:
    BalootHallTest() : LessonTest(GAME_BALOOT_ID) {}

    void enterHall(GameEntryArgs args = {})
    {
        args.isLogin = true;
        hideNews();
        app->enterHall(args);
        advance(1);
    }
    static GameUser& room() { return dynamic_cast<GameUser&>(*app->gameUser); }
};

TEST_F(BalootHallTest, ARoomTakesWhoCanPayItsStake)
{
    enterHall();
    app->userData->setGold(1999);
    press("ck_2");
    EXPECT_TRUE(shown<Shortage>());
    EXPECT_FALSE(app->gameUser);

    enterHall();
    app->userData->setGold(2000);
    press("ck_2");
    ASSERT_TRUE(wait([] { return isIn("BalootGameScene"); }));
    EXPECT_EQ(room().room_type, 21);
    EXPECT_EQ(app->gameUser->getAnte(), 2000);
}

TEST_F(BalootHallTest, ASearchCanBeGivenUpAfterThreeSeconds)
{
    enterHall();
    press("ck_1");
    ASSERT_TRUE(wait([] { return running().find("btn_give_up"); }));
    press("btn_give_up");
    advance(2.6f);
    EXPECT_TRUE(account().table.lock()) << "it has only begun";
    press("btn_give_up");
    EXPECT_TRUE(wait([this] { return !account().table.lock() && !running().network_loading; }));
    EXPECT_TRUE(isIn("BalootHallScene"));
}

TEST_F(BalootHallTest, RoomsOfOtherGamesAreLeftOut)
{
    json rooms{{{"game_id", GAME_LUDO_ID}, {"hid", 1}}, {{"game_id", GAME_BALOOT_ID}, {"hid", 22}, {"ante", 777}}};
    config.LOGIN_PLATFORM = true; // as on a phone
    app->userData->setHallData(rooms);
    enterHall();
    EXPECT_EQ(running().find("ck_1")->find<Label>("ttf_num_01")->text(), "777");
    rooms = {{{"hid", 22}, {"ante", 888}}};
    app->userData->setHallData(rooms);
    enterHall();
    EXPECT_EQ(running().find("ck_1")->find<Label>("ttf_num_01")->text(), "888") << "the server does not say whose";
}

TEST_F(BalootHallTest, PlayerCountsAreReadEveryTenSeconds)
{
    enterHall();
    const auto* online = running().find("ck_1")->find<Label>("people_nums_ttf");
    app->userData->updateParts({{"hallPlayerNum", {{"20", 8}}}});
    EXPECT_EQ(online->text(), "8 online");
    app->userData->updateParts({{"hallPlayerNum", {{"20", 0}}}});
    EXPECT_EQ(online->text(), "8 online");
    GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
    EXPECT_EQ(online->text(), "0 online") << "all is written anew";
    dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GAME_BALOOT_ID, 20, 500});
    EXPECT_TRUE(wait([&] { return online->text() != "0 online"; }));
}

TEST_F(BalootHallTest, TheStandShowsWhoHasWonWhileThePlayerIsInTheHall)
{
    app->userData->updateParts({{"lastMatchRanking", json::array()}});
    enterHall();
    const Node& face = *running().find("phb_no1_kuang")->find("face");
    EXPECT_TRUE(face.children().empty());
    app->userData->updateParts({{"lastMatchRanking", json::array({{{"playerId", 5}, {"icon", "fox.png"}}})}});
    EXPECT_FALSE(face.children().empty());
}

TEST_F(BalootHallTest, TheLeagueIsReadAgainAfterAPause)
{
    app->userData->setLevel(LeagueLocked::kFirstLevel);
    enterHall();
    press("icon");
    ASSERT_TRUE(wait([] { return shown<League>(); }));
    const auto rows = [] { return shown<League>()->find("list")->childCount(); };
    ASSERT_GT(rows(), 0u);
    running().qelGlobalfunctionOnResume();
    EXPECT_EQ(rows(), 0u);
    EXPECT_TRUE(wait([&] { return rows() > 0; }));
}

TEST_F(BalootHallTest, TheRulesOfATournamentFitTheirSheet)
{
    stage.setWindow({540, 1280});
    enterHall();
    for (const char* language : {"ar", "cn", "in", "tw", "en"}) {
        LANGUAGE = language;
        Game::changeLanguage();
        Node* rules = running().add<TournamentRules>();
        const auto* text = shown<AutoScrollView>();
        EXPECT_EQ(text->innerSize().height, text->size().height) << language;
        rules->remove();
    }
}

TEST_F(BalootHallTest, AFriendComesToAPrivateTableByItsCode)
{
    enterHall();
    press("ck_5");
    press("btn_add");
    app->userData->setGold(2000);
    press("btn_create");
    ASSERT_TRUE(wait([] { return isIn("BalootGameScene"); }));
    const std::string code = std::to_string(app->gameUser->room_id);
    EXPECT_EQ(app->gameUser->getAnte(), 2000);

    app->seats = std::make_unique<Seats>(); // layla stays at the table, and this becomes omar's phone
    logInAs("omar", GAME_BALOOT_ID);
    enterHall();
    press("ck_5");
    EXPECT_EQ(shown<PrivateTable>()->find<Label>("ttf_gold")->text(), "2000 Gold") << "the stake that was played last";
    press("btn_join");
    const auto type = [this](const std::string& digits) {
        for (char digit : digits)
            press(std::string("num_0") + digit + "_bg");
    };
    type("999999");
    EXPECT_TRUE(wait([this] { return !messages().empty(); })) << "no such table";
    type("7");
    press("num_reset_bg");
    type("7");
    press("num_close_10");
    type(code);
    ASSERT_TRUE(wait([] { return isIn("BalootGameScene"); }));
    EXPECT_EQ(std::to_string(app->gameUser->room_id), code);
}

TEST_F(BalootHallTest, ABattleBeginsWithATable)
{
    Call::current.isBattle = Call::current.isUntold = true;
    app->userData->setGold(499);
    enterHall();
    EXPECT_TRUE(shown<PrivateTable>());
    EXPECT_EQ(messages(), std::vector<std::string>{"Not enough Gold"});
    advance(3); // until the toast has gone
    press("btn_close");
    EXPECT_FALSE(Call::current.isBattle);
    EXPECT_FALSE(Call::tellBattle()) << "the next table is none";
    Call::current.link = 5;
    enterHall();
    EXPECT_TRUE(shown<PrivateTable>()) << "a link of the host leads there too";
}

TEST_F(BalootHallTest, ANewPlayerIsLedToTheRulesAndToTheFirstTable)
{
    using Guide = BalootGuide;
    app->userData->setGuide(4); // the player left the client during the lesson
    enterHall();
    const auto follow = [this](int point) {
        ASSERT_TRUE(wait([&] { return awaited().first == point + 1 && wanted(); })) << point;
        advance(1);
        ASSERT_NO_FATAL_FAILURE(disturb());
        advance(1);
        if (awaited().first == point + 1)
            tap(wanted().value());
        advance(1);
    };
    constexpr int kToSettings = 5;
    for (int point = Guide::Welcome; point < kToSettings; ++point)
        ASSERT_NO_FATAL_FAILURE(follow(point));
    press("head_win");
    EXPECT_FALSE(Cover::isAnyOpen()) << "only the way to the settings can be touched";
    ASSERT_NO_FATAL_FAILURE(follow(kToSettings));
    ASSERT_NO_FATAL_FAILURE(follow(Guide::InSettings));
    ASSERT_TRUE(shown<Rules>());
    tap(shown<Rules>()->find("btn_back"));
    advance(0.7f);
    press("btn_language");
    press("ar");
    press("btn_confirm");
    tap(shown<Settings>()->find("btn_back"));
    ASSERT_TRUE(wait([this] { return awaited().first == Guide::AtTable && wanted(); }));
    advance(1);
    tap(wanted().value());
    EXPECT_FALSE(app->userData->isGuide());
    EXPECT_TRUE(wait([] { return isIn("BalootGameScene"); }));
    constexpr int kLearned = 10;
    EXPECT_EQ(account().guide[GAME_BALOOT_ID], kLearned);
}

/// On a slow device, the settings take long to open.
TEST_F(BalootHallTest, ANewPlayerFindsTheRulesOnASlowDevice)
{
    app->userData->setGuide(4);
    enterHall();
    while (!shown<Settings>()) {
        ASSERT_TRUE(wait([this] { return wanted().has_value(); }));
        advance(1);
        tap(wanted().value());
    }
    stage.advance(0.7f);
    ASSERT_TRUE(wait([this] { return wanted().has_value(); }));
    advance(1);
    tap(wanted().value());
    EXPECT_TRUE(shown<Rules>());
}

/// The last hint points to a table. The player may ignore it, and play with a friend instead.
TEST_F(BalootHallTest, ATapBesideTheLastRingEndsTheTutorialInTheHall)
{
    using Guide = BalootGuide;
    app->userData->setGuide(Guide::InRules);
    enterHall();
    GuideController::current()->currentStep = Guide::BackInHall;
    Guide::reach(Guide::BackInHall);
    advance(1);
    tap(Vec2{5, 5});
    advance(1);
    EXPECT_FALSE(app->userData->isGuide());
    EXPECT_FALSE(GuideController::shown());
    EXPECT_TRUE(isIn("BalootHallScene"));
    press("ck_5");
    EXPECT_TRUE(shown<PrivateTable>());
}

TEST_F(BalootHallTest, AnOfferStandsInTheHallUntilItIsBought)
{
    app->userData->gift_id = 21;
    app->userData->gift_awards = json::parse(R"([["gold",30000]])");
    enterHall();
    const Node* place = running().find("first_recharge");
    ASSERT_EQ(place->childCount(), 1u);
    tap(place->children().front());
    advance(0.5f);
    ASSERT_TRUE(shown<Offer>());
    EXPECT_EQ(shown<Offer>()->find("gold")->find<Label>("ttf")->text(), "30000");
    EXPECT_FALSE(shown<Offer>()->find("diamonds")->visible());
    app->userData->setIsBigGift(1);
    EXPECT_EQ(place->childCount(), 0u);
}

/// A new player can be led back to a match before the tutorial in the hall is over.
TEST_F(BalootHallTest, TheTableHasItsHintsAlsoBeforeTheTutorialIsOver)
{
    enterHall();
    app->userData->setGuide(3);
    GuideController::offerStage(BidHint);
    EXPECT_TRUE(app->userData->isGuideNoForce(BidHint));
}

TEST_F(BalootHallTest, AHintWithTheAccountOfAnotherGameLeavesTheTutorialOver)
{
    enterHall();
    account().guide[GAME_BALOOT_ID] = UserData::kRefusedGuide;
    app->userData->gameId = GAME_SPY_ID; // a friend has called the player to the spy game, but a match came first
    app->userData->setGuide(0);
    GuideController::offerStage(BidHint);
    advance(1);
    EXPECT_EQ(account().guide[GAME_BALOOT_ID], UserData::kRefusedGuide);
}

class TournamentTest : public BalootHallTest {
protected:
    /// Enters the hall `seconds` before the next tournament begins.
    void enterHallBefore(long long seconds)
    {
        server::Lobby& lobby = dev->lobby;
        lobby.tournaments = server::Lobby::kShortTournaments;
        const long long left = lobby.beginOf(lobby.nextTournament()) - lobby.now();
        lobby.advance(double((left - seconds + lobby.tournaments.pause) % lobby.tournaments.pause));
        HttpRpcCode::updatePlayerInfo();
        wait([&] { return std::abs(app->userData->of<baloot::Account>().secondsToMatch() - seconds) <= 1; });
        enterHall();
    }
    static Node& signUp() { return *running().child(TournamentSignUp::kTag); }
    void pressSignUp()
    {
        tap(signUp().find("btn_gold"));
        advance(0.5f);
    }
    template <class Condition> bool playUntil(double seconds, Condition condition)
    {
        for (const double end = stage.time() + seconds; stage.time() < end && !condition();)
            wait([&, next = stage.time() + 0.5] { return stage.time() >= next || condition(); });
        return condition();
    }
    void play(double seconds)
    {
        playUntil(seconds, [] { return false; });
    }
    void enrol()
    {
        account().tournament = dev->lobby.nextTournament();
        HttpRpcCode::updatePlayerInfo();
        ASSERT_TRUE(wait([] { return app->userData->of<baloot::Account>().getMatchInfo("is_enroll") == 1; }));
    }
    void restart()
    {
        app->gameUser = nullptr;
        const json fields{{"accName", "layla"}, {"password", "any"}, {"gameId", GAME_BALOOT_ID}};
        const LoginReply reply(ask(ACT_LOGIN_CODE, fields), Call::prepareLogin());
        reply.takeAccount();
        hideNews();
        reply.follow(reply.route());
        advance(0);
    }
    void findTable()
    {
        press("ck_1");
        ASSERT_TRUE(wait([] { return isIn("BalootGameScene"); }));
    }
    /// Sits down at a table, and goes on until another player thinks.
    void playWithAThinker()
    {
        press("ck_1");
        ASSERT_TRUE(wait([this] { return !account().table.expired(); }));
        const std::shared_ptr<server::Table> table = account().table.lock();
        server::Account& thinker = *dev->lobby.logIn("omar");
        ASSERT_TRUE(dev->lobby.sitDown(thinker, *table));
        ASSERT_TRUE(playUntil(60, [&] { return table->awaits(thinker.playerId); }));
    }
    static void jumpBefore(int seconds)
    {
        SERVERTIME += app->userData->of<baloot::Account>().secondsToMatch() - seconds;
    }
    void leaveTable()
    {
        ASSERT_TRUE(playUntil(5, [this] {
            if (const auto* strip = shown<InvitationStrip>())
                tap(strip->find("btn_cancel")); // the strip lies over the button
            tap(running().find("btn_home"));
            return shown<TableAlert>();
        }));
        tap(shown<TableAlert>()->find("btn_sure"));
        ASSERT_TRUE(wait([] { return isIn("BalootHallScene"); }));
    }
};

TEST_F(TournamentTest, WhoSignsUpPaysOnceAndComesToTheTable)
{
    enterHallBefore(100);
    const long long gold = account().gold;
    press("ck_match");
    pressSignUp();
    const auto* caption = signUp().find("btn_gold")->find<Label>("ttf");
    ASSERT_TRUE(wait([&] { return caption->text() == "You're in!"; }));
    pressSignUp();
    EXPECT_EQ(messages(), std::vector<std::string>{"You're in!"});
    EXPECT_EQ(account().gold, gold - 500);
    EXPECT_TRUE(playUntil(120, [] { return isIn("BalootRaceGameScene"); }));
    ASSERT_TRUE(playUntil(30, [this] { return account().table.lock()->hasBegun(); }));
    ASSERT_TRUE(playUntil(5, [] { return app->gameUser->roomPlayers.size() == 4; }));
    for (const auto& row : dev->lobby.played.at(account().tournament).standings())
        EXPECT_EQ(row.place, 1) << "all begin alike";
}

/// The server pays the prize, but the line ends before the new balance comes over it.
TEST_F(TournamentTest, ThePrizeFliesIntoTheHallsBalance)
{
    enterHallBefore(15);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_TRUE(playUntil(40, [] { return isIn("BalootRaceGameScene") && app->gameUser->roomPlayers.size() == 4; }));
    advance(2);
    account().gold += 50000;
    app->gameUser->dataDispatch(Ranking::command, Ranking{{{account().playerId, "layla", 90}}}.write());
    ASSERT_TRUE(wait([] { return shown<FinalStandings>(); }));
    for (const char* button : {"btn_sure", "btn_close"}) {
        advance(2);
        press(button);
    }
    ASSERT_TRUE(wait([] { return isIn("BalootHallScene"); }));
    EXPECT_TRUE(playUntil(3, [] { return shown<::Balance>() && shown<::Balance>()->childCount() > 0; }));
    ASSERT_TRUE(isIn("BalootHallScene"));
    EXPECT_EQ(app->userData->getGold(), account().gold);
}

/// A cancelled tournament: the account names the next one, for which the player has not signed up.
TEST_F(TournamentTest, TheReminderGoesWithItsTournament)
{
    enterHallBefore(13);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_TRUE(playUntil(5, [] { return shown<TableAlert>(); }));
    app->userData->of<baloot::Account>().setMatchInfo({{"match_id", 99}, {"begin_time", SERVERTIME + 900}});
    advance(0.1f);
    EXPECT_FALSE(shown<TableAlert>());
}

TEST_F(TournamentTest, WhoSignsUpWithoutAnAnswerIsNotSignedUpTwice)
{
    enterHallBefore(150);
    int signUps = 0;
    dev->whenAsked = [&](const json& parameter) {
        signUps += toInteger(parameter, "protocolNo") == baloot::Requests::kSignUp;
    };
    press("ck_match");
    dev->trouble.answers = server::Trouble::Lost;
    pressSignUp();
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    dev->trouble = {};
    tap(stage.scene()->find("btn_sure"));
    advance(0.5f);
    pressSignUp();
    const auto* caption = signUp().find("btn_gold")->find<Label>("ttf");
    EXPECT_TRUE(wait([&] { return caption->text() == "You're in!"; }));
    EXPECT_EQ(signUps, 1);
}

TEST_F(TournamentTest, NobodySignsUpInTheLastMinute)
{
    enterHallBefore(50);
    const long long gold = account().gold;
    press("ck_match");
    pressSignUp();
    EXPECT_EQ(messages().size(), 1u);
    const long long closed = app->userData->of<baloot::Account>().matchId();
    EXPECT_TRUE(playUntil(60, [=] { return app->userData->of<baloot::Account>().matchId() == closed + 1; }))
        << "the next one";
    EXPECT_TRUE(isIn("BalootHallScene")) << "the player has not signed up";
    EXPECT_EQ(account().gold, gold);
}

/// The server's clock is a moment behind, so the server still names the tournament that has just begun as the next one.
TEST_F(TournamentTest, TheNextTournamentIsKnownAtOnce)
{
    enterHallBefore(6);
    const long long begun = app->userData->of<baloot::Account>().matchId();
    ++SERVERTIME;
    EXPECT_TRUE(playUntil(12, [=] { return app->userData->of<baloot::Account>().matchId() == begun + 1; }));
}

/// A tap just as the reminder appears must not answer it: YES gives up the match, and the stake with it.
TEST_F(TournamentTest, TheReminderAtATableIsAnsweredOnlyOnPurpose)
{
    enterHallBefore(100);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_NO_FATAL_FAILURE(playWithAThinker());
    jumpBefore(11);
    ASSERT_TRUE(playUntil(3, [] { return shown<InvitationStrip>(); }));
    const auto pressYes = [this] { tap(shown<InvitationStrip>()->find("btn_sure")); };
    pressYes();
    EXPECT_TRUE(isIn("BalootGameScene"));
    EXPECT_NE(shown<InvitationStrip>()->find<Label>("text")->text().find("costs your bet"), std::string::npos);
    advance(1.2f);
    pressYes();
    EXPECT_TRUE(wait([] { return isIn("BalootHallScene"); }));
}

/// Each answer of the web server sets the clock anew, which may take it back by some seconds.
TEST_F(TournamentTest, AClockThatJumpsBackAsksNobodyTwice)
{
    enterHallBefore(100);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_NO_FATAL_FAILURE(playWithAThinker());
    jumpBefore(11);
    ASSERT_TRUE(playUntil(3, [] { return shown<InvitationStrip>(); }));
    advance(1.2f);
    tap(shown<InvitationStrip>()->find("btn_cancel"));
    advance(0.5f);
    ASSERT_FALSE(shown<InvitationStrip>());
    jumpBefore(12);
    EXPECT_FALSE(playUntil(6, [] { return shown<InvitationStrip>(); }));
}

TEST_F(TournamentTest, WhoseTournamentBeginsDuringAMatchIsAskedOnceMore)
{
    const auto hasBegun = [] {
        const auto* strip = shown<InvitationStrip>();
        return strip && strip->find<Label>("title")->text() == "The tournament has started!";
    };
    enterHallBefore(100);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_NO_FATAL_FAILURE(playWithAThinker());
    jumpBefore(2); // too late for the question before the start
    ASSERT_TRUE(playUntil(5, hasBegun));
    EXPECT_TRUE(isIn("BalootGameScene"));
    advance(1.2f);
    tap(shown<InvitationStrip>()->find("btn_sure"));
    EXPECT_TRUE(wait([] { return isIn("BalootRaceGameScene"); }));
}

TEST_F(TournamentTest, TheReminderLeadsToTheTournamentAlsoWhenTheClockJumps)
{
    enterHallBefore(178);
    account().tournament = dev->lobby.nextTournament();
    HttpRpcCode::updatePlayerInfo();
    ASSERT_TRUE(wait([] { return app->userData->of<baloot::Account>().getMatchInfo("is_enroll") == 1; }));
    advance(2);
    EXPECT_FALSE(shown<TableAlert>());
    SERVERTIME += app->userData->of<baloot::Account>().secondsToMatch() - 8;
    advance(1.5f);
    ASSERT_TRUE(shown<TableAlert>());
    advance(0.6f);
    press("btn_sure");
    EXPECT_TRUE(running().child(TournamentSignUp::kTag));
}

TEST_F(TournamentTest, WhoCancelsTheLastReminderStaysInTheHallUntilTheyChooseToPlay)
{
    const auto isAtTable = [] { return isIn("BalootRaceGameScene"); };
    enterHallBefore(13);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_TRUE(playUntil(5, [] { return shown<TableAlert>(); }));
    advance(0.6f);
    press("btn_cancel");
    EXPECT_FALSE(playUntil(18, isAtTable));
    press("ck_match");
    pressSignUp();
    EXPECT_TRUE(playUntil(20, isAtTable));
}

/// PLAY in the reminder must end the search for a table. Otherwise the player would sit at an ordinary table seconds
/// later, and pay for it.
TEST_F(TournamentTest, TheRemindersPlayEndsASearch)
{
    enterHallBefore(13);
    ASSERT_NO_FATAL_FAILURE(enrol());
    const long long gold = account().gold;
    press("ck_1");
    ASSERT_TRUE(wait([] { return running().find("btn_give_up"); }));
    const std::shared_ptr<server::Table> table = account().table.lock();
    ASSERT_TRUE(table);
    ASSERT_TRUE(playUntil(4, [] { return shown<TableAlert>(); }));
    advance(0.6f); // quick taps don't answer the reminder
    press("btn_sure");
    EXPECT_TRUE(wait([&] { return !table->find(account().playerId); }));
    EXPECT_EQ(account().gold, gold);
    EXPECT_TRUE(wait([] { return running().child(TournamentSignUp::kTag) || isIn("BalootRaceGameScene"); }));
}

/// When the line is lost, the account already names the next tournament.
TEST_F(TournamentTest, WhoHasAnotherTournamentDoesNotComeBackToTheLastOne)
{
    enterHallBefore(5);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_TRUE(playUntil(50, [] { return isIn("BalootRaceGameScene"); }));
    app->userData->of<baloot::Account>().setMatchInfo(
        {{"match_id", app->userData->of<baloot::Account>().matchId() + 1}});
    cutLines();
    EXPECT_TRUE(playUntil(20, [] { return isIn("BalootHallScene"); }));
}

TEST_F(TournamentTest, WhoHasSignedUpComesToTheTableFromAnywhere)
{
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"in the hall", [] {}},
        {"looking for a table",
         [this] {
             play(15);
             shown<TableAlert>()->onBack();
             press("ck_1");
             ASSERT_TRUE(wait([] { return running().find("btn_give_up"); }));
         }},
        {"in another match",
         [this] {
             findTable();
             play(20);
             EXPECT_TRUE(isIn("BalootGameScene")) << "the player stays at the table";
             leaveTable();
         }},
        {"while the phone sleeps",
         [this] {
             running().qelGlobalfunctionOnPause();
             dev->lobby.advance(30);
             running().qelGlobalfunctionOnResume();
         }},
        {"the client is closed",
         [this] {
             dev->lobby.advance(30);
             restart();
         }},
        {"just logged in", [this] { restart(); }},
        {"the line is lost",
         [this] {
             play(19);
             cutLines();
         }},
        {"the server tells the way only then",
         [this] {
             json tournament = app->userData->of<baloot::Account>().getMatchInfo();
             tournament.erase("gameServer");
             app->userData->of<baloot::Account>().setMatchInfo(tournament);
         }},
        {"the client is closed at the table",
         [this] {
             ASSERT_TRUE(playUntil(40, [] { return isIn("BalootRaceGameScene"); }));
             restart();
             EXPECT_FALSE(isIn("BalootGameScene"));
         }},
    };
    for (const auto& [where, happens] : cases) {
        SCOPED_TRACE(where);
        account().tournament = 0;
        dev->lobby.standUp(account());
        app->seats = std::make_unique<Seats>(); // drops the seats without a farewell
        ASSERT_NO_FATAL_FAILURE(enterHallBefore(20));
        ASSERT_NO_FATAL_FAILURE(enrol());
        ASSERT_NO_FATAL_FAILURE(happens());
        EXPECT_TRUE(playUntil(50, [] { return isIn("BalootRaceGameScene"); })) << running().sceneName;
    }
}

/// The player has gone to the hall instead of waiting for a lost line, and the server plays for them.
TEST_F(TournamentTest, WhoHasGivenUpALostLineComesBackWhenTheServerAnswers)
{
    enterHallBefore(5);
    ASSERT_NO_FATAL_FAILURE(enrol());
    ASSERT_TRUE(playUntil(50, [] { return isIn("BalootRaceGameScene"); }));
    app->gameUser->line->close();
    running().onConnectionGivenUp();
    ASSERT_TRUE(wait([] { return isIn("BalootHallScene"); }));
    EXPECT_TRUE(playUntil(20, [] { return isIn("BalootRaceGameScene"); }));
}

TEST_F(TournamentTest, WhoIsRefusedReadsItOnce)
{
    enterHallBefore(5);
    enrol();
    account().tournament = 0; // the server has lost the registration
    ASSERT_TRUE(playUntil(15, [this] { return !messages().empty(); }));
    play(10);
    EXPECT_EQ(messages(), std::vector<std::string>{"You have not signed up for this tournament."});
    EXPECT_TRUE(isIn("BalootHallScene"));
}

TEST_F(TournamentTest, WhoIsLetInBeforeThereIsASeatCanUseTheHall)
{
    enterHall();
    const json gameServer{{"url", "127.0.0.1"}, {"port", dev->lobby.gamePort}, {"hid", 26}};
    app->userData->of<baloot::Account>().setMatchInfo(
        {{"match_id", 5}, {"begin_time", SERVERTIME + 9}, {"gameServer", gameServer}});
    enterTournament();
    EXPECT_TRUE(running().network_loading);
    app->gameUser->dataDispatch(kTournamentLogin, json{0});
    EXPECT_FALSE(running().network_loading);
}

TEST_F(TournamentTest, ARefusalOfTheLastTournamentIsToldAndLeavesTheNextOneOpen)
{
    constexpr int kGameIsOver = 8;
    enterHallBefore(15);
    ASSERT_NO_FATAL_FAILURE(enrol());
    GameEntryArgs args;
    args.url = "127.0.0.1";
    args.port = dev->lobby.gamePort;
    args.hid = 26;
    createPlayerObj(GAME_BALOOT_ID)->room_id = app->userData->of<baloot::Account>().matchId() - 1;
    comeBackToTournament(args);
    app->gameUser->dataDispatch(kTournamentLogin, json{kGameIsOver});
    EXPECT_EQ(messages(), std::vector<std::string>{"This tournament is over."});
    EXPECT_TRUE(playUntil(40, [] { return isIn("BalootRaceGameScene"); }));
}

TEST_F(BalootHallTest, ASecondTapOnCancelDoesNotJoinTheRoomBehind)
{
    enterHall();
    press("ck_1");
    ASSERT_TRUE(wait([] { return running().find("btn_give_up"); }));
    advance(3.1f);
    const Node& button = *running().find("btn_give_up");
    const Vec2 place = button.toScreen({button.size().width / 2, button.size().height / 2});
    tap(place);
    ASSERT_TRUE(wait([] { return !app->gameUser->line->isConnected(); }));
    const auto room = app->gameUser;
    for (int more = 0; more < 5; ++more, advance(0.35f))
        tap(place);
    ASSERT_TRUE(wait([] { return !running().network_loading; }));
    advance(1);
    EXPECT_EQ(app->gameUser, room);
}

} // namespace

} // namespace baloot
