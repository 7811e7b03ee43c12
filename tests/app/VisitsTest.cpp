/*
 * Sends players from their hall to a friend's table, often in another game, and checks that they
 * get there and come back as the same player. The fixtures prepare levels and tables on a
 * development server, log the client in, and let it follow a call by room or by team. Tests then
 * wait for the client's scene and look at both sides, the client's own data and the server's
 * account. The last fixture covers news of the league, which must hold back until the player stays
 * in a hall.
 */
#include "app/utils/views/lobby/LeagueNotice.h"
#include "app/utils/views/lobby/LevelUp.h"
#include "app/utils/views/lobby/Profile.h"
#include "engine/layout/LayoutFile.h"
#include "engine/render/Pictures.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Records.h"
#include "support/HallTest.h"

namespace {

struct Visit {
    int home;
    int game;
    /// The kind of match at the friend's table (`server::Hall`).
    int hid;
};

// googletest finds this function through the type's namespace and uses it to describe the
// parameter when a test fails.
void PrintTo(const Visit& visit, std::ostream* out)
{
    *out << Game::find(visit.home)->name << " to " << Game::find(visit.game)->name;
}

// Pairs four homes with five games and leaves out visits to the own game: 4 * 5 - 4 = 16. Guess is
// visited but is never a home here.
std::vector<Visit> allVisits()
{
    std::vector<Visit> visits;
    for (const int home : {GAME_YAHTZEE_ID, GAME_LUDO_ID, GAME_BALOOT_ID, GAME_SPY_ID})
        for (const auto& [game, hid] : {std::pair{GAME_YAHTZEE_ID, 11},
                                        {GAME_LUDO_ID, 4},
                                        {GAME_BALOOT_ID, 25},
                                        {GAME_GUESS_ID, server::kGuessHall},
                                        {GAME_SPY_ID, 28}})
            if (home != game)
                visits.push_back({home, game, hid});
    return visits;
}

/// A player on a desktop who comes from the hall of another game.
class VisitsTest : public HallTest, public testing::WithParamInterface<Visit> {
protected:
    // Prepares the server's side first, because the login is what brings the levels to the client.
    // The hall is entered last, once the news that would cover it is hidden.
    VisitsTest() : HallTest(GetParam().home)
    {
        useTable(GetParam().game);
        knowsAll("layla", GetParam().game);
        server::Account& layla = *dev->lobby.logIn("layla");
        layla.setLevel(GetParam().home, kAtHome);
        layla.setLevel(GetParam().game, kElsewhere);
        logInAs("layla", GetParam().home);
        hideNews();
        app->enterHall();
        advance(0.1f);
    }

    // A call leads either to a team or to a room; the tests pass 0 for the one that is not meant.
    static void follow(long long teamId, long long roomId)
    {
        Call call{GetParam().game, teamId, roomId};
        call.playerId = app->userData->playerId;
        Call::follow(call);
    }
    // Seats omar in the visited game and keeps only the room's number, which is all a call needs.
    long long friendsTable(int hid)
    {
        return dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GetParam().game, hid, 100, 1, false, true})->roomId;
    }
    // Fetches the account again and waits for the answer. A failed ASSERT in here leaves only this
    // helper, and the calling test goes on.
    void readAccount()
    {
        bool isRead = false;
        HttpRpcCode::updatePlayerInfo(nullptr, [&](long long) { isRead = true; });
        ASSERT_TRUE(wait([&] { return isRead; }));
    }

    // Two different levels, so that a level taken from the wrong game shows up at once.
    static constexpr int kAtHome = 3, kElsewhere = 9;
};

TEST_P(VisitsTest, LeaveTheOwnLevelAndPacksAsTheyAre)
{
    const std::string hall = running().sceneName;
    const long long table = friendsTable(GetParam().hid);
    follow(0, table);
    // Being in some match is not enough: the room must be the friend's.
    ASSERT_TRUE(wait([=] { return running().isMatch() && app->gameUser->room_id == table; }));
    readAccount(); // as matches do
    EXPECT_EQ(app->userData->getLevel(), kAtHome);
    const Profile* card = Profile::open(running());
    EXPECT_TRUE(wait([=] { return card->find<Label>("ttf_level")->text() == std::to_string(kElsewhere); }))
        << "the card shows the level in that game";

    app->seats->leave(*app->gameUser, Seat::GiveUp);
    GameEntryArgs args;
    args.isInGame = true;
    app->enterHall(args);
    // Gives a notice time to appear. Going from level 9 in the visited game back to 3 at home, or
    // the other way round, must not be celebrated as a rise.
    advance(1);
    EXPECT_EQ(running().sceneName, hall);
    EXPECT_EQ(app->userData->getLevel(), kAtHome);
    EXPECT_FALSE(shown<LevelUp>());
    EXPECT_EQ(app->userData->gift_awards, server::giftPack(GetParam().home));
}

INSTANTIATE_TEST_SUITE_P(Ways, VisitsTest, testing::ValuesIn(allVisits()));

/// Tests with a team, which gathers in Ludo's hall.
class TeamVisitsTest : public VisitsTest {
protected:
    // Counts the entries in the list of the hall on show, which tells whether that hall was built
    // completely.
    static size_t cards() { return running().find("scrollview")->childCount(); }
};

TEST_P(TeamVisitsTest, LeadIntoAWholeHallWithALessonThatIsOver)
{
    const long long team = friendsTable(GetParam().hid);
    follow(team, 0);
    // A reference and not a copy, so that each turn of the wait sees the table the server has
    // assigned by then.
    const std::weak_ptr<server::Table>& table = account().table;
    EXPECT_TRUE(wait([&] { return table.lock() && table.lock()->roomId == team; }));
    EXPECT_TRUE(isIn("LudoHallScene"));
    EXPECT_EQ(cards(), 5u);
    // A team gathers in the hall of the other game, so here the level does change to 9, whereas a
    // visit to a single table keeps the 3 from home.
    EXPECT_EQ(app->userData->getLevel(), kElsewhere);
    EXPECT_FALSE(GuideController::isLearning());
}

TEST_P(TeamVisitsTest, EndInTheOwnHallWhenTheServerRefuses)
{
    const std::string hall = running().sceneName;
    // Spoils the answer to the login in three ways, one after another. The player must end up at
    // home after each, ready for the next attempt.
    for (const auto day : {server::Trouble::Refused, server::Trouble::Wordless, server::Trouble::WebPage}) {
        dev->trouble.answers = day;
        dev->trouble.answersTo = ACT_LOGIN_CODE;
        follow(friendsTable(GetParam().hid), 0);
        ASSERT_TRUE(wait([this] { return stage.scene()->find("btn_sure") || !messages().empty(); }));
        // The trouble ends before the messages are confirmed, so that the way back home gets
        // proper answers.
        dev->trouble = {};
        // Several messages may follow one another. Each round confirms one if it is there and then
        // leaves three seconds for the next to open.
        for (int message = 0; message < 3; ++message) {
            if (Node* button = stage.scene()->find("btn_sure"))
                tap(button);
            advance(3);
        }
        EXPECT_EQ(running().sceneName, hall);
        EXPECT_EQ(Platform::gameId, GetParam().home);
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, TeamVisitsTest,
                         testing::Values(Visit{GAME_YAHTZEE_ID, GAME_LUDO_ID, server::kLudoTeamHall},
                                         Visit{GAME_BALOOT_ID, GAME_LUDO_ID, server::kLudoTeamHall},
                                         Visit{GAME_SPY_ID, GAME_LUDO_ID, server::kLudoTeamHall}));

/// A player with news of their league who is called to a friend's table.
class NewsOnTheWayTest : public HallTest, public testing::WithParamInterface<Visit> {
protected:
    // The last ranking and the current one differ, which gives the league notice something to
    // tell.
    NewsOnTheWayTest() : HallTest(GetParam().game)
    {
        account().setLevel(GetParam().game, 9);
        logInAs("layla", GetParam().game);
        app->userData->setLastRankingIndex(1);
        app->userData->setCurrentRrankingIndex(2);
        dev->trouble.matchesLate = 1;
    }
    static void enterHall(const std::string& etype = {}, long long roomId = 0)
    {
        GameEntryArgs args;
        args.etype = etype;
        args.roomId = roomId;
        app->enterHall(args);
    }
};

TEST_P(NewsOnTheWayTest, WaitForAHallInWhichThePlayerStays)
{
    const std::string& way = Game::current().login.privateRoom;
    const long long table =
        dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GetParam().game, GetParam().hid, 100, 1, false, true})->roomId;
    LayoutFile::releaseAll(); // drops what earlier tests have loaded
    Pictures::releaseAll();
    // From here on pictures are read only when the test says so, which holds the opening on the
    // screen for as long as the test needs. Because everything loaded was dropped just before,
    // there is something to wait for.
    PictureReader::pace = PictureReader::Pace::Told;
    enterHall(way, table);
    advance(1);
    ASSERT_TRUE(stage.opening().hidesScene()) << "its pictures are being read";
    PictureReader::finishReading();
    // The pace is shared by all tests, so it goes back to reading at once.
    PictureReader::pace = PictureReader::Pace::AtOnce;
    // The wait ends with whichever comes first, the match or the notice, and the next line tells
    // which it was.
    EXPECT_TRUE(wait([] { return running().isMatch() || shown<LeagueNotice>(); }));
    EXPECT_FALSE(shown<LeagueNotice>());
    app->seats->leave(*app->gameUser, Seat::GiveUp);

    // No table has this number, so the call fails with a message and the player stays in the hall.
    // Now the notice may open, and it must still be there three seconds later.
    constexpr long long kNowhere = 999'999;
    enterHall(way, kNowhere);
    EXPECT_TRUE(wait([this] { return !messages().empty(); }));
    EXPECT_TRUE(wait([] { return shown<LeagueNotice>() != nullptr; }));
    advance(3);
    EXPECT_TRUE(shown<LeagueNotice>());
}

// The fixture reads only the game and the hall; the home repeats the game so that the printed
// description stays complete.
INSTANTIATE_TEST_SUITE_P(Halls, NewsOnTheWayTest,
                         testing::Values(Visit{GAME_LUDO_ID, GAME_LUDO_ID, 4},
                                         Visit{GAME_BALOOT_ID, GAME_BALOOT_ID, 25}));

} // namespace
