/*
 * Seats players at the tables of a server lobby and checks what a match does to their gold, weekly
 * league gold, winning streak and challenges. A test names a game, hall and stake in Terms, sits
 * the accounts down, and then moves the lobby's clock on by hand until the match has begun or
 * ended. The lobby, its two accounts and the dice are made anew for each test. Within a test the
 * gold carries over from match to match, so the expectations are mostly differences from an amount
 * noted earlier.
 */
#include "app/GameIds.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/spy/common/RoomKind.h"
#include "app/product/yahtzee/model/Questions.h"
#include "engine/base/Random.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Lobby.h"
#include "server/tables/GuessTable.h"
#include "server/tables/YahtzeeTable.h"
#include "support/Dice.h"

#include <gtest/gtest.h>

namespace server {

namespace {

// Large enough for percentages to come out whole: 95 percent of 500 is 475.
constexpr long long kStake = 500;

class StakesTest : public testing::Test {
protected:
    // Seats the account and then reports its arrival to the table, a step that a bare
    // lobby.sitDown() leaves to the caller. The cast yields null when the table is not a Game, and
    // the tests use the result without checking it.
    template <class Game = Table> std::shared_ptr<Game> sitDown(Account& account, const Terms& terms)
    {
        const std::shared_ptr<Table> table = lobby.sitDown(account, terms);
        table->onArrive(*table->find(account.playerId));
        return std::dynamic_pointer_cast<Game>(table);
    }
    // Asks the condition before each second that passes, so one that already holds moves no clock.
    // After 86,400 seconds it gives up. The condition is asked once more for the result, so it
    // must bear being called repeatedly.
    template <class Condition> bool wait(Condition condition)
    {
        constexpr int kLongest = 24 * 3600;
        for (int seconds = 0; !condition() && seconds < kLongest; ++seconds)
            lobby.advance(1);
        return condition();
    }

    // Members are built in this order and destroyed in reverse: the dice outlast the lobby, and
    // the lobby must exist before the two references are taken from it.
    const ::Dice dice;
    Lobby lobby;
    Account& layla = *lobby.logIn("layla");
    Account& omar = *lobby.logIn("omar");
};

/// Both players throw the same dice and write them into the same boxes, so the match is a draw.
TEST_F(StakesTest, ADrawCostsNobodyAnything)
{
    using namespace yahtzee;
    const long long gold = layla.gold;
    layla.petId = 5006; // this pet lowers the stake
    const Terms terms{GAME_YAHTZEE_ID, RankedHall, kStake};
    lobby.sitDown(omar, terms);
    const auto table = sitDown<YahtzeeTable>(layla, terms);
    lobby.advance(3);
    // 500 * 95 / 100 is worked out from the left, giving 475. The draw must therefore hand back
    // 475 as well: a refund of the full 500 would leave her 25 above where she began.
    EXPECT_EQ(layla.gold, gold - kStake * 95 / 100);
    for (int category = Ones; category <= Chance; ++category)
        for (int turn = 0; turn < 2; ++turn) {
            // Seeding with the category ahead of both turns gives the second player the throw the
            // first one had. The holder is looked up afresh each time, because the turn passes on
            // after a score.
            Random::seed(unsigned(category));
            Table::Player& player = *table->find(table->referee()->getHolder().playerId);
            table->onCommand(player, AskRoll::command, {});
            table->onCommand(player, AskScore::command, {category});
        }
    ASSERT_TRUE(table->referee()->isOver());
    EXPECT_EQ(table->referee()->getWinner(), Result::kDraw);
    EXPECT_EQ(layla.gold, gold);
    EXPECT_EQ(omar.gold, gold);
}

TEST_F(StakesTest, OnlyWhatStrangersLoseCountsInTheLeagues)
{
    for (const bool isAmongFriends : {false, true}) {
        const Terms dice{GAME_YAHTZEE_ID, isAmongFriends ? yahtzee::FriendsHall : yahtzee::RankedHall, kStake, 1};
        lobby.sitDown(omar, dice);
        const auto table = sitDown(layla, dice);
        table->onCommand(*table->find(omar.playerId), yahtzee::AskStart::command, {});
        // Noted after the start, when the stake is already paid. The winner then receives both
        // stakes, 2 * 500 = 1000, of which 500 was her own.
        const long long gold = layla.gold;
        layla.weekGold = 0;
        lobby.standUp(omar);
        EXPECT_EQ(layla.gold, gold + 2 * kStake);
        EXPECT_EQ(layla.weekGold > 0, !isAmongFriends);

        layla.weekGold = 0;
        const Terms baloot{GAME_BALOOT_ID, isAmongFriends ? 25 : 20, kStake};
        // The test cannot choose who wins at Baloot, so it plays match after match until one
        // leaves her with more gold than before she sat down. The weekly gold is cleared only
        // ahead of this loop, so among friends it must stay 0 through lost matches too.
        for (bool hasWon = false; !hasWon;) {
            const long long before = layla.gold;
            // The returned pointer is dropped on purpose. Keeping it would keep the table alive,
            // and the wait for layla.table to expire could not succeed.
            sitDown(layla, baloot);
            ASSERT_TRUE(wait([&] { return layla.table.expired(); }));
            hasWon = layla.gold > before;
        }
        EXPECT_EQ(layla.weekGold > 0, !isAmongFriends);
    }
}

TEST_F(StakesTest, WhoHasSpentSomeOfTheStakePaysWhatIsLeft)
{
    for (const Terms& terms : {Terms{GAME_LUDO_ID, 1, kStake}, Terms{GAME_BALOOT_ID, 20, kStake}}) {
        const auto table = sitDown(layla, terms);
        // She could pay when she sat down but is one short when the match begins: the table takes
        // the 499 she has and leaves 0, not -1.
        layla.gold = kStake - 1;
        ASSERT_TRUE(wait([&] { return table->hasBegun(); }));
        EXPECT_EQ(layla.gold, 0);
        // Gives her enough for the next game in the list, and standing up frees her to sit down
        // there.
        layla.gold = 10 * kStake;
        lobby.standUp(layla);
    }
}

TEST_F(StakesTest, AProfileTellsTheVictoriesInARow)
{
    // Whoever leaves a running match loses it, so the argument decides the result. The wait uses
    // EXPECT because the lambda returns a value, and ASSERT macros work only in functions
    // returning void.
    const auto playUntilLeft = [this](Account& leaver) {
        const Terms terms{GAME_LUDO_ID, 1, kStake};
        lobby.sitDown(omar, terms);
        const auto table = sitDown(layla, terms);
        EXPECT_TRUE(wait([&] { return table->hasBegun(); }));
        lobby.standUp(leaver);
        return layla.counts["win_streak"];
    };
    EXPECT_EQ(playUntilLeft(omar), 1);
    EXPECT_EQ(playUntilLeft(omar), 2);
    EXPECT_EQ(playUntilLeft(layla), 0);
}

TEST_F(StakesTest, NobodyWinsAChallengeThatNeverReachedThem)
{
    Terms terms{GAME_YAHTZEE_ID, yahtzee::FriendsHall, kStake, 2};
    terms.opponent = omar.playerId;
    terms.challenge = lobby.addChallenge(layla, omar, kStake);
    // The challenger sits down alone and leaves after three seconds, before omar has come to the
    // table.
    sitDown(layla, terms);
    lobby.advance(3);
    lobby.standUp(layla);
    EXPECT_EQ(omar.challengers.count(terms.challenge), 0u);
    // Looking the record up with at() throws if it is gone, so this also checks that the challenge
    // itself is kept.
    EXPECT_EQ(lobby.challenges.at(terms.challenge).answered, 0) << "it is in nobody's record";
}

TEST_F(StakesTest, WhoLeavesASpyGamePaysForADefeat)
{
    for (const auto& [hall, price] : {std::pair(spy::SixWriters, 200), std::pair(spy::EightWriters, 300)}) {
        const auto table = sitDown(layla, {GAME_SPY_ID, hall, 200});
        ASSERT_TRUE(wait([&] { return table->hasBegun(); }));
        // Read once the match has begun, so the price is what leaving costs from then on: 200 with
        // six writers and 300 with eight, though both sit down with the same 200.
        const long long gold = layla.gold;
        lobby.standUp(layla);
        EXPECT_EQ(layla.gold, gold - price);
    }
}

/// The player asks to leave before they can have seen that the match has begun. The server must keep the seat, since
/// leaving now would cost the stake.
TEST_F(StakesTest, WhoLeavesJustAsAMatchBeginsPlaysOn)
{
    // Each row holds the terms, the command for leaving and the command for starting. A 0 means
    // that the match begins by itself after some waiting. The Yahtzee hall for friends needs a
    // second player and a start command.
    const std::tuple<Terms, int, int> games[] = {
        {{GAME_LUDO_ID, ludo::TwoPlayers, kStake}, ludo::AskLeave::command, 0},
        {{GAME_LUDO_ID, ludo::TeamUp, kStake}, ludo::AskToLeaveTeam::command, 0},
        {{GAME_BALOOT_ID, 20, kStake}, baloot::AskLeave::command, 0},
        {{GAME_SPY_ID, spy::SixWriters, kStake}, party::AskLeave::command, 0},
        {{GAME_YAHTZEE_ID, yahtzee::FriendsHall, kStake, 1}, yahtzee::AskLeave::command, yahtzee::AskStart::command}};
    for (const auto& [terms, leave, start] : games) {
        const auto table = sitDown(layla, terms);
        if (start) {
            lobby.sitDown(omar, *table);
            table->onCommand(*table->find(layla.playerId), start, {});
        }
        ASSERT_TRUE(wait([&, &table = table] { return table->hasBegun(); }));
        // Sent within the same second in which the match began, so the seat must stay taken. The
        // same command four seconds later does empty it.
        table->onCommand(*table->find(layla.playerId), leave, {});
        ASSERT_TRUE(table->find(layla.playerId)) << "game " << terms.gameId;
        lobby.advance(4);
        table->onCommand(*table->find(layla.playerId), leave, {});
        EXPECT_FALSE(table->find(layla.playerId)) << "game " << terms.gameId;
    }
}

TEST_F(StakesTest, WhoIsLeftAloneNeedNotDraw)
{
    const auto table = sitDown<GuessTable>(layla, {GAME_GUESS_ID, kGuessHall, kStake});
    // Somebody else has to be drawing, or layla would not be the one left to take over the pencil.
    ASSERT_TRUE(wait([&] { return table->drawer() && table->drawer() != layla.playerId; }));
    std::vector<long long> others;
    for (const Table::Player& player : table->players())
        if (player.id() != layla.playerId)
            others.push_back(player.id());
    // The ids were gathered first because leaving may change the list of players that the loop
    // above walks through.
    for (const long long other : others)
        table->leave(*table->find(other));
    lobby.advance(1);
    EXPECT_EQ(table->gamesPlayed(), 1);
}

} // namespace

} // namespace server
