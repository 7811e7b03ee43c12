/*
 * Plays online matches against a server that runs inside the test, and compares what the app
 * believes with what the server's referee knows. join() asks for a table, connects a GameUser to
 * it and keeps both ends, room for the player and table for the server. playUntil() then moves the
 * stage's clock in small steps until a condition holds. Some tests let LudoPlayer take the turns,
 * others send single requests or nonsense and watch how the table reacts.
 */
#include "engine/base/Random.h"
#include "server/tables/LudoTable.h"
#include "support/Dice.h"
#include "support/LudoPlayer.h"
#include "support/LudoWay.h"
#include "support/ServerTest.h"

#include <limits>

namespace ludo {

namespace {

using Way = LudoWay;

class LudoMatchTest : public ServerTest {
protected:
    LudoMatchTest()
    {
        useTable(GAME_LUDO_ID);
        logInAs("layla");
    }

    void join(const Way& way)
    {
        // An earlier match may have ended with the line set to break, which would spoil the new
        // connection.
        dev->trouble = {};
        const json reply = ask(way.request(), way.terms());
        room = std::make_shared<GameUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
        app->gameUser = room;
        room->setRoomInfo(fieldOf(reply, "room"));
        // The callback has to be in place before connect(). It sends the message that names the
        // player and the room, which can go out only once the line is up.
        room->line->onConnected([this] {
            room->stopPlaying();
            room->line->send(1, {room->sessionId, room->room_id, room->playerId, room->aid, 0});
        });
        room->line->connect("127.0.0.1", int(toInteger(fieldOf(reply, "gameServer"), "port")));
        table = std::dynamic_pointer_cast<server::LudoTable>(dev->lobby.findTable(room->room_id));
        ASSERT_TRUE(table);
        // A table has no referee until its match begins, so finding one here means that the player
        // has come into a running match.
        ASSERT_FALSE(table->referee()) << "not a new match";
    }

    // The condition is checked before each step of 0.1 seconds and once more for the return value,
    // so a condition with side effects runs them then, too. A failed expectation ends the loop as
    // well, which keeps a broken match from running for a whole simulated day.
    template <class Condition> bool playUntil(Condition condition)
    {
        constexpr double kLongest = 24 * 3600;
        for (const double start = stage.time(); !condition() && stage.time() < start + kLongest && !HasFailure();)
            stage.advance(0.1f);
        return condition();
    }

    // Goes through the referee's players and looks each one up in the room by id. Of the pairs and
    // the hand only the sizes are compared, not the contents.
    void compare()
    {
        for (const auto& [seat, side] : table->referee()->getPlayers()) {
            const PlayerInfo* player = room->getPlayerInfo(side.playerId);
            ASSERT_TRUE(player);
            EXPECT_EQ(player->seatId, seat);
            EXPECT_EQ(player->pieceSteps, side.pieceSteps);
            EXPECT_EQ(player->captures, side.captures);
            EXPECT_EQ(player->isFinish, side.isFinish);
            EXPECT_EQ(player->ranking, side.ranking);
            EXPECT_EQ(player->pairs.size(), side.pairs.size());
            EXPECT_EQ(player->hand.size(), side.hand.size());
        }
    }
    // Each call sets the value anew, so a break that was not used is taken back by the next call.
    // With one call for each 0.1 seconds and a chance of 1 in 400, a break is set about every 40
    // seconds.
    void disturb() { dev->trouble.breakAfterSent = Random::whole(1, 400) == 1 ? 0 : server::Trouble::kNever; }

    std::shared_ptr<GameUser> room;
    std::shared_ptr<server::LudoTable> table;
};

class LudoMatchesTest : public LudoMatchTest, public testing::WithParamInterface<Way> {};

TEST_P(LudoMatchesTest, EndWithAResultOverABadLine)
{
    const char* matches = getenv("MATCHES");
    const Dice dice;
    // The default of 2 covers both kinds of lobby: match 2 gives isStrange 0, match 1 gives 1. An
    // even number in MATCHES keeps that balance.
    for (int match = matches ? atoi(matches) : 2; match > 0; --match) {
        dev->lobby.isStrange = match % 2;
        ASSERT_NO_FATAL_FAILURE(join(GetParam()));
        LudoPlayer player(*room, *stage.show(std::make_unique<Scene>("match")));
        player.onOwnTurn = [this] { compare(); };
        // disturb() sits in the condition so that it runs before every step of the clock.
        ASSERT_TRUE(playUntil([&] {
            disturb();
            return room->getResultData.has_value();
        })) << "after "
            << player.moves << " moves";
        compare();
        // A team match has one list of rows for each of its two sides, other matches have a single
        // list. Together the lists must hold each player of the room once, so their sizes are
        // added up.
        size_t ranked = 0;
        for (const auto& rows : room->getResultData->ranking)
            ranked += rows.size();
        EXPECT_EQ(ranked, room->roomPlayers.size());
        EXPECT_EQ(room->getResultData->ranking.size(), room->isTeam ? 2u : 1u);
        EXPECT_EQ(table->refusals(), 0);
        room->line->close();
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, LudoMatchesTest,
                         testing::Values(Way{TwoPlayers, Classic}, Way{TwoPlayers, Master}, Way{FourPlayers, Classic},
                                         Way{FourPlayers, Master}, Way{FourPlayers, Quick}, Way{TeamUp, Classic},
                                         Way{TeamUp, Quick}, Way{PrivateRoom, Quick}, Way{PrivateRoom, Master, true}),
                         [](const auto& way) { return way.param.name(); });

TEST_F(LudoMatchTest, TheTablePlaysForWhoeverIsAsleep)
{
    Random::seed(1); // so that no made-up player gives up this match
    join({TwoPlayers, Classic});
    Scene& scene = *stage.show(std::make_unique<Scene>("match"));
    // No LudoPlayer is made in this test, so the player's own turns stay unanswered and the moves
    // counted below are made by the table.
    std::vector<std::optional<bool>> states;
    int moves = 0;
    room->listen<AutoPlay>(scene, [&](const AutoPlay& state) {
        if (state.playerId == room->playerId)
            states.push_back(state.status);
    });
    room->listen<MoveResult>(scene, [&](const MoveResult& result) { moves += result.throwerId == room->playerId; });
    playUntil([&] { return moves > 3; });
    // By now the table has taken over, which gave the first state, true. This request ends that
    // and must bring the second, false.
    room->ask(AskAutoPlay{});
    playUntil([&] { return states.size() > 1; });
    EXPECT_EQ(states, (std::vector<std::optional<bool>>{true, false}));
}

TEST_F(LudoMatchTest, WhoHasWonMayLeaveWithThePrize)
{
    const Dice dice;
    for (bool hasLeft = false; !hasLeft; room->line->close()) {
        ASSERT_NO_FATAL_FAILURE(join({FourPlayers, Quick}));
        LudoPlayer player(*room, *stage.show(std::make_unique<Scene>("match")));
        player.onOwnTurn = [] {};
        const auto place = [this] { return room->getMyInfo() ? room->getMyInfo()->ranking : 0; };
        ASSERT_TRUE(playUntil([&] { return place() > 0 || room->getResultData; }));
        // If the match is over as soon as the player has a place, there is nothing left to leave
        // early. The loop then closes the line and tries another match.
        if (table->referee()->isOver())
            continue;
        // The account is looked up before leaving, since the table no longer finds the player
        // afterwards.
        const server::Account& account = table->find(room->playerId)->account;
        const long long gold = account.gold;
        room->ask(AskLeave{});
        hasLeft = playUntil([&] { return !table->find(room->playerId); });
        ASSERT_TRUE(hasLeft);
        // Places count from 1 and prizes from 0, so the winner gets prize 0.
        EXPECT_EQ(account.gold - gold, room->getPrizes().at(size_t(place() - 1)));
    }
}

TEST_F(LudoMatchTest, ABoosterBringsFourTimesTheExperience)
{
    constexpr int kForWinning = 20;
    const Dice dice;
    // The largest possible time keeps the booster from running out during the match.
    account().buffTime = std::numeric_limits<long long>::max();
    ASSERT_NO_FATAL_FAILURE(join({TwoPlayers, Quick}));
    int earned = 0;
    room->registerViewCallback(MoveResult::command, [&](const json& data) {
        const auto result = Entries::read<MoveResult>(data);
        earned += result.throwerId == room->playerId ? result.moves.at(0).exp : 0;
    });
    LudoPlayer player(*room, *stage.show(std::make_unique<Scene>("match")));
    player.onOwnTurn = [] {};
    ASSERT_TRUE(playUntil([&] { return bool(room->getResultData); }));
    // With 30 points from moves, a winner gets 4 * (30 + 20) = 200 and a loser 4 * 30 = 120. The
    // bonus for winning is multiplied, too.
    for (const ResultRow& row : room->getResultData->ranking.at(0))
        if (row.player_id == room->playerId)
            EXPECT_EQ(row.exp, 4 * (earned + (row.idx == 1 ? kForWinning : 0)));
}

TEST_F(LudoMatchTest, WhatTheRulesForbidIsRefused)
{
    join({TwoPlayers, Classic});
    Scene& scene = *stage.show(std::make_unique<Scene>("match"));
    room->listen<Turn>(scene, [&](const Turn& turn) {
        if (turn.playerId == room->playerId)
            room->ask(AskMove{room->playerId, {0}, 6}); // a move before the roll
    });
    bool isOutOfStep = false;
    // The event counts only after the table has refused something, so falling out of step for
    // another reason does not pass the test.
    room->addEventListener(BaseUser::OUT_OF_STEP, scene, [&](const Event&) { isOutOfStep = table->refusals() > 0; });
    EXPECT_TRUE(playUntil([&] { return isOutOfStep; }));
}

TEST_F(LudoMatchTest, NonsenseChangesNothing)
{
    join({TwoPlayers, Classic});
    playUntil([&] { return table->referee() != nullptr; });
    const long long me = room->playerId;
    // The first rows have the wrong type or shape. Those that begin with the player's id look like
    // a move, but name pieces or values that do not fit, such as piece 9 or the same piece twice.
    const json odd[] = {nullptr,
                        5,
                        "x",
                        {{"a", 1}},
                        {me, {9}, 6},
                        {me, {-1}, 6},
                        {me, {}, 6},
                        {me, {0}, 99},
                        {me, {0, 0}, 6},
                        {me, {0, 1, 2, 3}, 2},
                        {me, {{0}}, 1e300},
                        {-1, -1, -1}};
    // Each round sends 118 commands, which makes 5900 in all, and then lets a second pass so that
    // the table's timers run between them.
    for (int round = 0; round < 50; ++round) {
        for (int command = 0; command < 120; ++command)
            if (command != 41 && command != 103)
                table->onCommand(*table->find(me), command, odd[size_t(Random::whole(0, int(std::size(odd)) - 1))]);
        advance(1);
    }
    EXPECT_TRUE(table->find(me));
    // Moves may still happen while time passes, so the steps need not stay the same, only within
    // the board.
    for (const auto& [seat, side] : table->referee()->getPlayers())
        for (int step : side.pieceSteps)
            EXPECT_TRUE(step >= RoadType::BASE_STEP && step <= RoadType::MAX_STEP);
}

} // namespace

} // namespace ludo
