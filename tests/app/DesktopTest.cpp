#include "app/host/DesktopExchange.h"
#include "app/host/DesktopHost.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/yahtzee/model/Requests.h"
#include "app/utils/common/Formats.h"
#include "app/utils/common/ScreenLog.h"
#include "app/utils/config/ClientTexts.h"
#include "app/utils/network/HttpRequest.h"
#include "app/utils/views/match/InvitationStrip.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextField.h"
#include "server/lobby/Halls.h"
#include "support/ServerTest.h"
#include "support/YahtzeeFinger.h"

namespace {

using Lines = std::vector<std::string>;

class DesktopTest : public ServerTest {
protected:
    DesktopTest() { useTable(GAME_LUDO_ID); }
    ~DesktopTest() override { DesktopHost::answersAll = false; }

    Node* find(const char* name) { return stage.scene()->find(name); }
    /// Logs in and enters a match.
    void start(const std::string& name)
    {
        ASSERT_NO_FATAL_FAILURE(enter(name));
        play();
    }
    /// Logs in, with as many clicks as impatient people make.
    void enter(const std::string& name)
    {
        knowsAll(name);
        app->enterLoginScene();
        advance(0.1f);
        tap(find("ck_1"));
        stage.scene()->find<TextField>("editbox_ttf_1")->setText(name);
        stage.scene()->find<TextField>("editbox_ttf_2")->setText("any");
        for (int click = 0; click < 3; ++click)
            tap(find("start_game"));
        ASSERT_TRUE(wait([&] { return find("scrollview"); }));
    }
    void play()
    {
        advance(7);                        // until the hall's cards have stopped moving
        if (Node* news = find("btn_sure")) // news of the player's league may cover the hall
            tap(news);
        stage.scene()->find<ScrollView>("scrollview")->scrollTo({50, 0});
        tap(find("3"));
        advance(0.5f);
        tap(find("btn_play"));
        ASSERT_TRUE(wait([&] { return match() != nullptr; }));
        ASSERT_TRUE(wait([&] { return match()->room().roomPlayers.size() == 4; }));
    }
    void invite(const server::Account& friendly, int gameId, const json& room)
    {
        dev->host.exchange(
            {{"aid", friendly.aid},
             {"news", "invitation"},
             {"record", {{"aid", friendly.aid}, {"name", friendly.username}, {"gameId", gameId}, {"room", room}}}});
    }
    void callFrom(const server::Account& friendly, int gameId, const json& room)
    {
        invite(friendly, gameId, room);
        accept();
    }
    void accept()
    {
        ASSERT_TRUE(wait([this] { return !messages().empty() || (strip() && strip()->visible()); }));
        advance(1);
        tap(find("btn_sure"));
    }
    /// Taps until the strip goes: it may still be on its way, or make room for something.
    void answerInMatch(const char* button)
    {
        bool isTapped = false;
        ASSERT_TRUE(wait([&] {
            advance(1);
            if (strip() && strip()->visible()) {
                tap(strip()->find(button));
                isTapped = true;
            }
            return isTapped && !strip();
        }));
    }
    /// The question during a match.
    InvitationStrip* strip() const
    {
        return dynamic_cast<InvitationStrip*>(stage.scene()->search(
            [](const Node& node) { return dynamic_cast<const InvitationStrip*>(&node) != nullptr; }));
    }
    void leaveMatch()
    {
        app->seats->leave(*app->gameUser, Seat::GiveUp);
        app->enterHall();
    }
    static ludo::TolvaneGameScene* match() { return dynamic_cast<ludo::TolvaneGameScene*>(AppBase::getRunningScene()); }
};

TEST_F(DesktopTest, StartLeadsIntoAMatch)
{
    start("layla");
    EXPECT_EQ(account().username, "layla");
    advance(5); // the server ignores a wish to leave while the match begins
    app->gameUser->ask(ludo::AskLeave{});
    ASSERT_TRUE(wait([this] { return !account().table.lock(); }));
    app->enterHall();
    advance(0.1f);
    play();
}

TEST_F(DesktopTest, ChatAndInvitationsReachTheOtherClient)
{
    DesktopExchange exchange;
    start("layla");
    server::Account& omar = *dev->lobby.findPlayer(match()->room().getRoomPlayers().at(2)->playerId);
    omar.sessionId = "omar's own"; // makes the made-up player a real person
    const auto news = [&] { return dev->host.exchange({{"aid", omar.aid}}); };

    tap(find("btn_chat"));
    tap(find("edix_bg"));
    type("hello");
    stage.textTarget()->submitText();
    json heard;
    ASSERT_TRUE(wait([&] { return !(heard = news()).empty(); }));
    EXPECT_EQ(heard[0]["record"], (json{{"contentType", 1}, {"from", app->userData->aid}, {"content", "hello"}}));

    dev->host.exchange({{"aid", omar.aid},
                        {"to", {app->userData->aid}},
                        {"news", "IMonMsg"},
                        {"record", {{"contentType", 1}, {"from", omar.aid}, {"content", "hi"}}}});
    ASSERT_TRUE(wait([&] { return app->gameUser->chatList.back().message == "hi"; }));
    EXPECT_EQ(app->gameUser->chatList.back().playerId, omar.playerId);

    Platform::Share share;
    share.type = 2;
    share.extend = R"({"roomId":77})";
    bool isShared = false;
    Platform::shareChats(share, 1, [&](bool shared) { isShared = shared; });
    EXPECT_TRUE(isShared);
    ASSERT_TRUE(wait([&] { return !(heard = news()).empty(); }));
    EXPECT_EQ(heard[0]["news"], "invitation");
    EXPECT_EQ(heard[0]["record"]["room"]["roomId"], 77);
}

TEST_F(DesktopTest, AnInvitedFriendGetsIntoTheTeam)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long team =
        dev->lobby.sitDown(omar, {GAME_LUDO_ID, ludo::TeamUp, 100, ludo::Classic, false, true})->roomId;
    callFrom(omar, GAME_LUDO_ID, {{"teamId", team}});
    EXPECT_TRUE(wait([&] { return account().table.lock() && account().table.lock()->roomId == team; }));
}

TEST_F(DesktopTest, AnInvitationLeadsToTheTableOfEachGame)
{
    const DesktopExchange exchange;
    logInAs("layla");
    server::Account& omar = *dev->lobby.logIn("omar");
    for (const auto& [gameId, hid] : {std::pair{GAME_YAHTZEE_ID, 11},
                                      {GAME_LUDO_ID, 4},
                                      {GAME_BALOOT_ID, 25},
                                      {GAME_GUESS_ID, server::kGuessHall},
                                      {GAME_SPY_ID, 28}}) {
        useTable(gameId);
        Platform::gameId = GAME_LUDO_ID;
        app->enterHall();
        const long long table = dev->lobby.sitDown(omar, {gameId, hid, 100, 1, false, true})->roomId;
        callFrom(omar, gameId, {{"roomId", table}});
        const auto room = [] {
            const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
            return match ? match->room().room_id : 0;
        };
        EXPECT_TRUE(wait([=] { return room() == table; })) << "game " << gameId;
        EXPECT_EQ(Platform::gameId, gameId);
        advance(1);
    }
}

/// Draw-and-guess has no hall: a friend's room is entered from the page of the login.
TEST_F(DesktopTest, WhoHasLeftAFriendsDrawingRoomIsNotLedBackByALogin)
{
    const DesktopExchange exchange;
    useTable(GAME_GUESS_ID);
    logInAs("layla");
    app->enterLoginScene();
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long table = dev->lobby.sitDown(omar, {GAME_GUESS_ID, server::kGuessHall, 500})->roomId;
    callFrom(omar, GAME_GUESS_ID, {{"roomId", table}});
    ASSERT_TRUE(wait([] { return AppBase::getRunningScene()->isMatch(); }));
    app->seats->leave(*app->gameUser);
    ASSERT_TRUE(wait([this] { return account().table.expired(); }));
    ASSERT_NO_FATAL_FAILURE(enter("layla"));
    advance(0.3f);
    EXPECT_FALSE(HttpRequest::isJoining());
    EXPECT_TRUE(account().table.expired());
}

/// A player on a desktop for whom a friend waits at a table. The parameter is the table's hall.
class InvitationTest : public DesktopTest, public testing::WithParamInterface<int> {
protected:
    InvitationTest()
    {
        const server::Hall& hall = *server::findHall(GetParam());
        useTable(hall.gameId);
        logInAs("layla");
        app->enterHall();
        advance(1);
        server::Terms terms{hall.gameId, hall.hid, hall.antes.empty() ? hall.ante : hall.antes[0], 1};
        terms.isPrivate = hall.isPrivate;
        table = dev->lobby.sitDown(omar, terms);
        table->onArrive(*table->find(omar.playerId));
    }
    void invite()
    {
        const char* number = table->terms.hid == server::kLudoTeamHall ? "teamId" : "roomId";
        DesktopTest::invite(omar, table->terms.gameId, {{number, table->roomId}});
    }
    /// Enters a match, and accepts the friend's invitation there. The player will follow it once the match is over.
    void promise()
    {
        play();
        ASSERT_TRUE(wait([] { return match()->room().getProgress() == BaseUser::Progress::Running; }));
        invite();
        answerInMatch("btn_sure");
        json heard;
        ASSERT_TRUE(wait([&] { return !(heard = dev->host.exchange({{"aid", omar.aid}})).empty(); }));
        EXPECT_EQ(heard[0]["news"], "promise");
    }

    server::Account& omar = *dev->lobby.logIn("omar");
    std::shared_ptr<server::Table> table;
};

TEST_P(InvitationTest, WhoAnswersWithinHalfAMinutePlays)
{
    constexpr int kMiaAnswers = 15, kLaylaAnswers = 28;
    advance(8); // made-up players have come, since omar was alone
    const DesktopExchange exchange;
    server::Account& mia = *dev->lobby.logIn("mia");
    for (int second = -1; second < kLaylaAnswers; ++second) {
        dev->host.exchange({{"aid", mia.aid}});
        advance(1);
        if (second == 0)
            invite();
        if (second == kMiaAnswers && table->seats() > 2)
            EXPECT_TRUE(dev->lobby.sitDown(mia, *table));
    }
    ASSERT_FALSE(messages().empty());
    EXPECT_EQ(messages()[0].find(entryFee(table->terms.ante)) != std::string::npos, table->terms.isPrivate)
        << messages()[0];
    accept();
    ASSERT_TRUE(wait([this] { return table->find(account().playerId) != nullptr; }));
    EXPECT_GT(table->find(account().playerId)->seat, 0) << "else the player looks on, until the next game";
}

TEST_P(InvitationTest, MadeUpPlayersComeAtOnceToWhoIsAlone)
{
    invite();
    advance(20);
    EXPECT_GE(table->players().size(), size_t(std::min(table->seats(), 4)));
}

TEST_P(InvitationTest, WhoComesAfterAMatchIsAwaitedAtAPrivateTable)
{
    constexpr int kMatch = 120;
    const DesktopExchange exchange;
    ASSERT_NO_FATAL_FAILURE(promise());
    for (int second = 0; second < kMatch && !table->hasBegun(); ++second)
        advance(1);
    EXPECT_EQ(table->hasBegun(), !table->terms.isPrivate);
    leaveMatch();
    ASSERT_TRUE(wait([this] { return table->find(account().playerId) != nullptr; }));
    EXPECT_EQ(table->find(account().playerId)->seat > 0, table->terms.isPrivate)
        << "at other tables the player looks on at first";
}

INSTANTIATE_TEST_SUITE_P(Halls, InvitationTest,
                         testing::Values(server::kLudoTeamHall, int(ludo::PrivateRoom), server::kDiceFriendsHall, 25,
                                         server::kGuessHall, server::kSpyQuickHall));

/// Omar has invited the player, who is still in a match. Mia comes to Omar's table, too.
class PromiseTest : public InvitationTest {
protected:
    void live(int seconds)
    {
        for (int second = 0; second < seconds; ++second, advance(1))
            dev->host.exchange({{"aid", mia.aid}});
    }
    void comeInThrees()
    {
        ASSERT_NO_FATAL_FAILURE(promise());
        live(1); // mia is online, so made-up players leave a seat free
        ASSERT_TRUE(dev->lobby.sitDown(mia, *table));
        table->onArrive(*table->find(mia.playerId));
    }

    server::Account& mia = *dev->lobby.logIn("mia");
    const DesktopExchange exchange;
};

TEST_P(PromiseTest, KeepsNobodyElseWaiting)
{
    ASSERT_NO_FATAL_FAILURE(comeInThrees());
    live(60);
    const bool waitsForOwner = table->waitsForOwner();
    EXPECT_EQ(table->hasBegun(), !waitsForOwner);
    EXPECT_EQ(Call::current.isPostponed, waitsForOwner) << "else the player need not come any more";
}

TEST_P(PromiseTest, EndsWhenTheFriendHasGone)
{
    ASSERT_NO_FATAL_FAILURE(comeInThrees());
    dev->lobby.standUp(omar);
    live(60);
    EXPECT_EQ(table->hasBegun(), !table->waitsForOwner());
}

INSTANTIATE_TEST_SUITE_P(Halls, PromiseTest, testing::Values(server::kLudoTeamHall, int(ludo::PrivateRoom), 25));

TEST_F(DesktopTest, AnInvitationGoesWithItsTable)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    server::Account& omar = *dev->lobby.logIn("omar");
    const auto invite = [&] {
        const long long table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
        this->invite(omar, GAME_LUDO_ID, {{"roomId", table}});
        ASSERT_TRUE(wait([this] { return !messages().empty() || strip(); }));
    };
    const auto hearsThatItIsTooLate = [this] {
        ASSERT_TRUE(wait(
            [this] { return messages() == Lines{"\u200eSorry, it's too late to join \u2068omar\u2069's table."}; }));
        advance(1);
        tap(find("btn_sure"));
    };
    invite();
    dev->lobby.standUp(omar);
    hearsThatItIsTooLate();

    play();
    ASSERT_TRUE(wait([] { return match()->room().getProgress() == BaseUser::Progress::Running; }));
    for (const bool comes : {true, false, true}) { // the last answer counts
        invite();
        answerInMatch(comes ? "btn_sure" : "btn_cancel");
        EXPECT_EQ(Call::current.isPostponed, comes);
    }
    dev->lobby.standUp(omar);
    EXPECT_TRUE(wait([] { return !Call::current.isPostponed; }));
    EXPECT_EQ(messages(), Lines{}) << "nobody would read it during the match";
    leaveMatch();
    hearsThatItIsTooLate();
}

TEST_F(DesktopTest, AMatchAsksOnceAboutEachInvitationAndTheHallAgain)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    play();
    ASSERT_TRUE(wait([] { return match()->room().getProgress() == BaseUser::Progress::Running; }));
    std::vector<long long> tables;
    for (const char* name : {"omar", "mia"}) {
        server::Account& friendly = *dev->lobby.logIn(name);
        tables.push_back(dev->lobby.sitDown(friendly, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId);
        invite(friendly, GAME_LUDO_ID, {{"roomId", tables.back()}});
    }
    int questions = 0;
    Ref<Node> last;
    for (int second = 0; second < 120; ++second, advance(1))
        if (strip() && last.get() != strip()) {
            ++questions;
            last = strip();
        }
    EXPECT_EQ(questions, 2);
    EXPECT_FALSE(last);
    leaveMatch();
    accept();
    EXPECT_TRUE(
        wait([&] { return app->gameUser && std::count(tables.begin(), tables.end(), app->gameUser->room_id); }));
}

TEST_F(DesktopTest, WhoHasLetAnInvitationPassDoesNotHearThatItIsTooLate)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    play();
    ASSERT_TRUE(wait([] { return match()->room().getProgress() == BaseUser::Progress::Running; }));
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
    invite(omar, GAME_LUDO_ID, {{"roomId", table}});
    ASSERT_TRUE(wait([this] { return strip() && strip()->visible(); }));
    for (int second = 0; strip() && second < 60; ++second)
        advance(1);
    ASSERT_FALSE(strip());
    dev->lobby.standUp(omar);
    advance(5);
    leaveMatch();
    advance(5);
    EXPECT_EQ(messages(), Lines{});
}

TEST_F(DesktopTest, TheResultCanBeReadBeforeAFriendAsks)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    play();
    ASSERT_TRUE(wait([] { return match()->room().getProgress() == BaseUser::Progress::Running; }));
    advance(2);
    EventQueue::Done lands;
    match()->room().queue.push([&](const EventQueue::Done& done) { lands = done; }); // the last piece still runs home
    match()->room().dataDispatch(ludo::Result::command,
                                 ludo::Result{1, false, {{{account().playerId, "layla"}}}}.write());
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
    invite(omar, GAME_LUDO_ID, {{"roomId", table}});
    advance(10);
    EXPECT_EQ(messages(), Lines{});
    lands();
    advance(4);
    EXPECT_EQ(messages(), Lines{});
    EXPECT_TRUE(wait([this] { return !messages().empty(); }));
}

TEST_F(DesktopTest, WhoIsInvitedTwiceByAFriendIsAskedOnce)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    server::Account& omar = *dev->lobby.logIn("omar");
    for (int closed : {1, 2})
        dev->host.exchange({{"aid", omar.aid},
                            {"news", "invitation"},
                            {"record", {{"name", "omar"}, {"gameId", GAME_LUDO_ID}, {"room", {{"roomId", closed}}}}}});
    const long long table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
    callFrom(omar, GAME_LUDO_ID, {{"roomId", table}});
    EXPECT_TRUE(wait([=] { return app->gameUser && app->gameUser->room_id == table; }));
    advance(3);
    EXPECT_EQ(messages(), Lines{});
}

/// Two friends who wait at tables of their own: layla, who plays here, and omar.
class MutualInvitationTest : public DesktopTest {
protected:
    void SetUp() override
    {
        dev->lobby.sendsGuests = false;
        logInAs("layla");
        app->enterHall();
        advance(1);
        HttpRpcCode::rpcJoinRoom(ludo::PrivateRoom, 100, 1, false);
        ASSERT_TRUE(wait([] { return match() && match()->room().getProgress() == BaseUser::Progress::Waiting; }));
        own = account().table.lock();
        ASSERT_TRUE(own);
        others = dev->lobby.sitDown(omar, {GAME_LUDO_ID, ludo::PrivateRoom, 100, 1, false, true});
    }
    void laylaInvites()
    {
        Platform::Share share;
        share.type = 2;
        share.extend = Json::encode({{"roomId", own->roomId}});
        Platform::shareChats(share, 1);
    }
    void omarInvites() { invite(omar, GAME_LUDO_ID, {{"roomId", others->roomId}}); }
    bool isAsked() const
    {
        const Lines texts = messages();
        return std::any_of(texts.begin(), texts.end(), [](const std::string& text) {
            return text.find(clientTexts.get("GO_THERE")) != std::string::npos;
        });
    }
    /// Returns the names of the news for omar, whose client names the invitations that omar has yet to answer.
    Lines omarHears(float seconds = 3)
    {
        Lines names;
        for (float second = 0; second < seconds; ++second, advance(1))
            for (const json& news : dev->host.exchange({{"aid", omar.aid}, {"invitations", omarsQuestions}})) {
                names.push_back(news["news"]);
                if (names.back() == "invitation")
                    omarsQuestions.push_back(news["record"]);
            }
        return names;
    }

    server::Account& omar = *dev->lobby.logIn("omar");
    std::shared_ptr<server::Table> own, others;
    json omarsQuestions = json::array();
    const DesktopExchange exchange;
};

TEST_F(MutualInvitationTest, OnlyTheSecondOneIsAskedAndComes)
{
    omarInvites();
    laylaInvites();
    EXPECT_EQ(omarHears(), Lines());
    ASSERT_TRUE(isAsked());
    tap(find("btn_sure"));
    EXPECT_TRUE(wait([this] { return others->find(account().playerId) != nullptr; }));
    EXPECT_EQ(omarHears(), Lines());
}

TEST_F(MutualInvitationTest, TheFirstOneIsNotAsked)
{
    laylaInvites();
    EXPECT_EQ(omarHears(), Lines{"invitation"});
    omarInvites();
    advance(3);
    EXPECT_FALSE(isAsked());
}

TEST_F(MutualInvitationTest, WhoSaysNoHasInvitedTheOther)
{
    omarInvites();
    laylaInvites();
    ASSERT_TRUE(wait([this] { return isAsked(); }));
    advance(1);
    tap(find("btn_cancel"));
    EXPECT_EQ(omarHears(), Lines{"invitation"}) << "in the place of the refusal";
    EXPECT_EQ(omarsQuestions[0]["room"]["roomId"], own->roomId);
}

TEST_F(MutualInvitationTest, WhoseQuestionHasGoneWithItsTableHasInvitedTheOther)
{
    omarInvites();
    laylaInvites();
    ASSERT_TRUE(wait([this] { return isAsked(); }));
    dev->lobby.standUp(omar);
    EXPECT_EQ(omarHears(), Lines{"invitation"});
    EXPECT_FALSE(isAsked());
}

TEST_F(MutualInvitationTest, AQuestionThatWasPutOffComesBack)
{
    omarInvites();
    ASSERT_TRUE(wait([this] { return isAsked(); }));
    advance(1);
    stage.keyReleased(Key::Back);
    advance(3);
    ASSERT_FALSE(isAsked());
    laylaInvites();
    EXPECT_EQ(omarHears(), Lines());
    EXPECT_TRUE(isAsked());
}

TEST_F(DesktopTest, WhoIsInvitedByTwoGetsToTheOneAnsweredLast)
{
    const DesktopExchange exchange;
    logInAs("layla");
    app->enterHall();
    dev->trouble.answersLate = 3;
    long long table = 0;
    for (const auto& [name, ante] : {std::pair("omar", 100), {"mia", 200}}) {
        server::Account& friendly = *dev->lobby.logIn(name);
        table = dev->lobby.sitDown(friendly, {GAME_LUDO_ID, 4, ante, 1, false, true})->roomId;
        invite(friendly, GAME_LUDO_ID, {{"roomId", table}});
    }
    accept();
    accept();
    EXPECT_TRUE(wait([=] { return app->gameUser && app->gameUser->room_id == table; }));
}

TEST_F(DesktopTest, NobodyIsInvitedToWhereTheyAre)
{
    const DesktopExchange exchange;
    useTable(GAME_SPY_ID);
    logInAs("layla", GAME_SPY_ID);
    app->enterHall();
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long table = dev->lobby.sitDown(omar, {GAME_SPY_ID, 28, 100, 1, false, true})->roomId;
    callFrom(omar, GAME_SPY_ID, {{"roomId", table}});
    ASSERT_TRUE(wait([=] { return app->gameUser && app->gameUser->room_id == table; }));
    invite(omar, GAME_SPY_ID, {{"roomId", table}});
    advance(3);
    EXPECT_EQ(messages(), Lines{});
}

TEST_F(DesktopTest, WhoPlaysAloneIsAskedAtOnceAndGetsToTheFriendAfterwards)
{
    const DesktopExchange exchange;
    useTable(GAME_YAHTZEE_ID);
    logInAs("layla", GAME_YAHTZEE_ID);
    yahtzee::Requests::challenge(account().friends[0]);
    const auto room = [] {
        const auto* match = dynamic_cast<const MatchScene*>(AppBase::getRunningScene());
        return match ? match->room().room_id : 0;
    };
    ASSERT_TRUE(wait([=] { return room() != 0; }));
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
    callFrom(omar, GAME_LUDO_ID, {{"roomId", table}});
    app->seats->leave(*app->gameUser, Seat::GiveUp);
    app->enterHall();
    EXPECT_TRUE(wait([=] { return room() == table; }));
}

TEST_F(DesktopTest, WhoIsInvitedDuringTheFirstLessonGetsThereAfterIt)
{
    const DesktopExchange exchange;
    useTable(GAME_YAHTZEE_ID);
    logInAs("layla", GAME_YAHTZEE_ID);
    server::Account& omar = *dev->lobby.logIn("omar");
    const long long table = dev->lobby.sitDown(omar, {GAME_LUDO_ID, 4, 100, 1, false, true})->roomId;
    GameEntryArgs args;
    args.isGuide = true;
    app->open("yahtzee/views/YahtzeeGameScene", args);
    advance(1);
    invite(omar, GAME_LUDO_ID, {{"roomId", table}});
    advance(3);
    EXPECT_FALSE(strip()) << "it is the player's turn";
    const auto playUntil = [this](const std::function<bool()>& isDone) {
        for (int step = 0; step < 6000 && !isDone(); ++step) {
            tap(YahtzeeFinger::next(*stage.scene()).value_or(Vec2{5, 5}));
            stage.advance(0.1f);
        }
        ASSERT_TRUE(isDone());
    };
    playUntil([this] { return strip() != nullptr; });
    EXPECT_FALSE(find("sp_confirm")) << "the invitation shows before the end of the match";
    advance(5);
    ASSERT_TRUE(strip()) << "there is time to answer";
    tap(find("btn_sure"));
    playUntil([this] { return find("sp_confirm"); });
    advance(4);
    tap(find("sp_confirm"));
    EXPECT_TRUE(wait([=] { return app->gameUser && app->gameUser->room_id == table; }));
}

/// The parameter is the hall of a match that ends while the client is closed.
class MissedMatchTest : public DesktopTest, public testing::WithParamInterface<int> {
protected:
    /// Starts the client and logs in.
    void start()
    {
        app = std::make_unique<MyApp>();
        Preferences::setText("gameId", std::to_string(server::findHall(GetParam())->gameId));
        app->enterLoginScene();
        advance(0.1f);
        stage.scene()->find<TextField>("editbox_ttf_1")->setText("layla");
        stage.scene()->find<TextField>("editbox_ttf_2")->setText("any");
        tap(find("start_game"));
    }
    static const MatchScene* match() { return dynamic_cast<const MatchScene*>(AppBase::getRunningScene()); }
};

TEST_P(MissedMatchTest, IsToldOfAfterTheNextStart)
{
    constexpr int kAway = 3600; // soon after the end, some servers would still show the result
    const int game = server::findHall(GetParam())->gameId;
    useTable(game);
    dev->lobby.matchAtLogin = GetParam();
    knowsAll("layla", game);
    const std::weak_ptr<server::Table>& table = dev->lobby.logIn("layla")->table;
    start();
    ASSERT_TRUE(wait([] { return match() && match()->room().getProgress() == BaseUser::Progress::Running; }));
    advance(1);
    app->leaveWaitingRooms();
    app.reset();
    dev->lobby.matchAtLogin = 0;
    for (int second = 0; second < kAway; ++second)
        dev->lobby.advance(1);
    ASSERT_TRUE(table.expired());
    start();
    EXPECT_TRUE(wait([this] { return messages() == Lines{clientTexts.get("MATCH_END_MISSED")}; }));
}

INSTANTIATE_TEST_SUITE_P(Halls, MissedMatchTest,
                         testing::Values(int(ludo::TwoPlayers), int(yahtzee::RankedHall), 20, server::kSpyQuickHall));

TEST_F(DesktopTest, ATripToTheBackgroundCanBeTried)
{
    ScreenLog::isOn = true;
    start("layla");
    for (const bool isAway : {true, false}) {
        tap(find("btn_away"));
        EXPECT_EQ(stage.paused(), isAway);
    }
    ScreenLog::isOn = false;
    EXPECT_TRUE(wait([] { return match()->room().line->isOpen(); }));
}

TEST_F(DesktopTest, AVoiceMessageAndATypedTextCanBeTried)
{
    start("layla");
    Platform::startRecordAudio(1, "[]", nullptr);
    Platform::stopRecord();
    EXPECT_EQ(app->gameUser->curChatMessage.voiceTime, 1);

    std::string typed;
    Platform::showInput("", [&](const std::string& text) { typed = text; });
    stage.textTarget()->submitText();
    tap(find("btn_sure")); // an empty text cannot be sent, and the field stays open
    type("a cat");
    stage.textTarget()->submitText();
    EXPECT_EQ(typed, "a cat");
    advance(0);
    EXPECT_EQ(find("input"), nullptr);
}

TEST_F(DesktopTest, WhatHasBeenPaidForArrives)
{
    DesktopExchange exchange;
    logInAs("layla");
    DesktopHost::answersAll = true;
    const long long gold = app->userData->getGold(), diamonds = app->userData->getDiamonds();
    Platform::startPay(8, nullptr);
    EXPECT_TRUE(wait([=] { return app->userData->getDiamonds() == diamonds + 300 + 60; }));
    EXPECT_EQ(app->userData->getGold(), gold);
}

TEST_F(DesktopTest, AnAdvertBringsGold)
{
    DesktopExchange exchange;
    logInAs("layla");
    DesktopHost::answersAll = true;
    const long long gold = app->userData->getGold();
    Platform::openAdvertising();
    EXPECT_TRUE(wait([=] { return app->userData->getGold() > gold; }));
}

TEST_F(DesktopTest, GiftsArePaidForAndCounted)
{
    constexpr int kEgg = 3, kFlower = 12, kClover = 14, kRing = 24;
    const DesktopExchange exchange;
    logInAs("layla");
    const server::Account& omar = *dev->lobby.logIn("omar");
    const long long gold = app->userData->getGold(), diamonds = app->userData->getDiamonds();
    Lines given;
    for (const auto& [gift, count] : {std::pair{kEgg, 1}, {kFlower, 2}, {kClover, 1}, {kRing, 1}})
        Platform::sendPlayerGift(omar.aid, gift, count, [&, name = gift] { given.push_back(std::to_string(name)); });
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    EXPECT_EQ(messages(), Lines{clientTexts.get("GIFT_NOT_GIVEN")}) << "the ring is too dear";
    EXPECT_EQ(given, (Lines{"3", "12", "14"}));
    for (const long long has : {app->userData->getGold(), account().gold})
        EXPECT_EQ(has, gold - 50 - 2 * 500 - 5000);
    EXPECT_EQ(account().diamonds, diamonds);
    EXPECT_EQ(ask(ACT_GET_MYINFO_CODE, {{"playerId", omar.playerId}})["baseInfo"]["flower_num"], 2 + 10);
}

TEST_F(DesktopTest, WhoAsksForAFriendshipCanChallengeTheFriend)
{
    const DesktopExchange exchange;
    DesktopHost::answersAll = true;
    logInAs("layla", GAME_YAHTZEE_ID);
    const server::Account& omar = *dev->lobby.logIn("omar");
    for (int asked = 0; asked < 2; ++asked)
        Platform::makeFriends(omar.aid, "", nullptr);
    const auto isListed = [&] {
        const json friends = ask(yahtzee::Requests::kGetChallenges)["player_list"];
        return toInteger(friends.back(), "playerId") == omar.playerId;
    };
    EXPECT_TRUE(wait(isListed));
    EXPECT_EQ(std::count(omar.friends.begin(), omar.friends.end(), account().playerId), 1);
}

TEST_F(DesktopTest, EachAccountHasAMailBoxThatHearsWhatHasBeenClaimed)
{
    const DesktopExchange exchange;
    DesktopHost::answersAll = true;
    const auto hasGift = [] {
        json mails;
        Platform::getUserMailList(
            0, [&](const json& reply) { mails = fieldOf(decodedJson(fieldOf(reply, "params")), "list"); });
        return toInteger(mails.at(1), "flag") == 1;
    };
    for (const char* name : {"layla", "omar"}) {
        ASSERT_NO_FATAL_FAILURE(enter(name));
        EXPECT_EQ(app->userData->getNewMailSign(), 3);
        EXPECT_TRUE(hasGift());
        app->userData->setNewMailSign(0);
        dev->trouble.answers = server::Trouble::Lost;
        HttpRpcCode::rpcTakeMailAwards(2);
        EXPECT_TRUE(wait([&] { return !hasGift(); }));
        dev->trouble = {};
    }
    const json afterAStart = dev->host.exchange({{"aid", app->userData->aid}});
    ASSERT_FALSE(afterAStart.empty());
    EXPECT_EQ(afterAStart[0]["news"], "claimed") << "the client has forgotten it, as each time when it ends";
}

TEST_F(DesktopTest, ThatAChallengeIsAnsweredShowsInTheDiceGameOnly)
{
    const DesktopExchange exchange;
    logInAs("layla", GAME_LUDO_ID);
    account().hasNewMail = true;
    advance(3);
    EXPECT_EQ(app->userData->getNewMailSign(), 0);
    logInAs("layla", GAME_YAHTZEE_ID);
    EXPECT_TRUE(wait([] { return app->userData->getNewMailSign() > 0; }));
}

TEST_F(DesktopTest, TheStandInAgreesWhenItIsToldTo)
{
    logInAs("layla");
    Lines heard;
    const auto ask = [&] {
        Platform::startPay(1, [&](bool paid) { heard.push_back(paid ? "paid" : "not paid"); });
        Platform::makeFriends(5, "", [&](const json& reply) { heard.push_back(reply["code"].dump()); });
        Platform::getUserMailList(0, [&](const json& reply) { heard.push_back(reply.is_null() ? "no mail" : "mail"); });
    };
    ask();
    EXPECT_EQ(heard, Lines{"no mail"});
    DesktopHost::answersAll = true;
    ask();
    EXPECT_EQ(heard, (Lines{"no mail", "paid", "1000", "mail"}));
}

} // namespace
