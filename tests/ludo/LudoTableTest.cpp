#include "app/product/ludo/model/GameUserOffline.h"
#include "support/AppTest.h"
#include "support/Dice.h"

namespace ludo {

namespace {

/// A match on one device, without a scene.
class LudoTableTest : public AppTest {
protected:
    LudoTableTest() { room.room_id = 999999; }

    void act()
    {
        if (room.mayRoll)
            return room.ask(AskRoll{});
        const PlayerInfo& mover = *room.getMover();
        const std::vector<Move> moves = room.getBoard().getAllMoves(mover.seatId, room.getThrower()->hand);
        ASSERT_FALSE(moves.empty()) << "nobody can go on";
        const Move& move = moves[size_t(Random::whole(0, int(moves.size()) - 1))];
        room.ask(AskMove{mover.playerId, move.pieces, move.value});
    }
    void compare() const
    {
        for (const auto& [seat, side] : room.referee->getPlayers()) {
            const PlayerInfo& player = *room.getPlayerInfo(side.playerId);
            ASSERT_EQ(player.pieceSteps, side.pieceSteps);
            ASSERT_EQ(player.hand, side.hand);
            ASSERT_EQ(player.captures, side.captures);
        }
    }

    const Dice dice;
    GameUserOffline room{7001, 42, "session"};
};

class LudoTablesTest : public LudoTableTest, public testing::WithParamInterface<const char*> {};

TEST_P(LudoTablesTest, LeadsAMatchToItsEnd)
{
    constexpr int kMost = 20000;
    ASSERT_TRUE(room.begin(GetParam()));
    room.tellTurn();
    for (int acts = 0; !room.isOver() && acts < kMost && !HasFatalFailure(); ++acts) {
        compare();
        act();
    }
    ASSERT_TRUE(room.isOver());
    EXPECT_EQ(room.getResultData->ranking.size(), room.isTeam ? 2u : 1u);
}

INSTANTIATE_TEST_SUITE_P(Ways, LudoTablesTest,
                         testing::Values(R"({"model": 1, "person": 2})", R"({"model": 2, "person": 4})",
                                         R"({"model": 3, "person": 3})", R"({"model": 2, "person": 4, "team": true})"));

TEST_F(LudoTableTest, PassesOverWhatTheRulesForbid)
{
    ASSERT_TRUE(room.begin("{}"));
    room.tellTurn();
    room.ask(AskMove{7001, {0}, 6});
    EXPECT_FALSE(room.awaitsAnswer());
    EXPECT_TRUE(room.mayRoll);
    compare();
}

TEST_F(LudoTableTest, WhoStaysHasWon)
{
    ASSERT_TRUE(room.begin(R"({"person": 3})"));
    room.tellTurn();
    room.ask(AskLeave{7001});
    EXPECT_EQ(room.operatorId, 2);
    EXPECT_FALSE(room.isOver());
    room.ask(AskLeave{3});
    ASSERT_TRUE(room.isOver());
    EXPECT_EQ(room.getResultData->ranking.at(0).at(0).player_id, 2);
    EXPECT_EQ(room.getResultData->isOffline, Result::Removal);
}

} // namespace

} // namespace ludo
