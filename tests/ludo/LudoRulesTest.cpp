#include "app/product/ludo/model/Referee.h"
#include "app/product/ludo/views/common/BoardPicture.h"

#include <gtest/gtest.h>

#include <cmath>

namespace ludo {

namespace {

struct Stand {
    std::array<int, 4> steps{-1, -1, -1, -1};
    std::vector<Pieces> pairs;
    int kills = 0;
};

class BoardOf {
public:
    BoardOf(Mode mode, const std::vector<Stand>& stands)
    {
        board.mode = mode;
        for (size_t i = 0; i < stands.size(); ++i) {
            sides[i].pieceSteps = stands[i].steps;
            sides[i].pairs = stands[i].pairs;
            sides[i].captures = stands[i].kills;
            board.sides[int(i) + 1] = &sides[i];
        }
    }
    std::array<Side, 4> sides;
    Board board;
};

/// Returns the step of seat 2 that lies on the same cell as this step of seat 1.
int seat2(int step)
{
    return (step - RoadType::STEP_LENGTH + RoadType::TRACK_LENGTH) % RoadType::TRACK_LENGTH;
}

TEST(LudoRulesTest, WhatMayMove)
{
    struct Case {
        const char* what;
        Mode mode;
        std::vector<Stand> stands;
        Pieces pieces;
        std::vector<int> values; // all values by which `pieces` may move
    };
    const Stand opponentPairAt23{{seat2(23), seat2(23), -1, -1}, {{0, 1}}};
    const Stand opponentPairAt2{{seat2(2), seat2(2), -1, -1}, {{0, 1}}};
    const std::vector<int> all{1, 2, 3, 4, 5, 6};
    const Case cases[] = {
        {"home asks for the exact value", Classic, {{{55, -1, -1, -1}}}, {0}, {1, 2}},
        {"out of the base with a six", Quick, {{{-1, 5, 5, 5}}}, {0}, {6}},
        {"nobody blocks in classic mode", Classic, {{{20, -1, -1, -1}}, opponentPairAt23}, {0}, all},
        {"a pair of others blocks", Master, {{{20, -1, -1, -1}}, opponentPairAt23}, {0}, {1, 2}},
        {"and so does the own one", Master, {{{20, 23, 23, -1}, {{1, 2}}}}, {0}, {1, 2}},
        {"not a piece that turns off home before it", Master, {{{48, -1, -1, -1}, {}, 1}, opponentPairAt2}, {0}, all},
        {"but one that goes around again", Master, {{{48, -1, -1, -1}}, opponentPairAt2}, {0}, {1, 2, 3, 4, 5}},
        {"before the turn in any case",
         Master,
         {{{48, -1, -1, -1}, {}, 1}, {{seat2(51), seat2(51), -1, -1}, {{0, 1}}}},
         {0},
         {1, 2}},
        {"nor in the home column", Master, {{{53, 1, -1, -1}, {}, 1}, opponentPairAt23}, {0}, {1, 2, 3, 4}},
        {"half of a pair stays", Master, {{{20, 20, -1, -1}, {{0, 1}}}}, {0}, {}},
        {"a pair moves by halves", Master, {{{20, 20, -1, -1}, {{1, 0}}}}, {0, 1}, {2, 4, 6}},
        {"onto a pair of others, not past it",
         Master,
         {{{21, 21, -1, -1}, {{0, 1}}}, opponentPairAt23},
         {0, 1},
         {2, 4}},
        {"not onto the own pair", Master, {{{21, 21, 23, 23}, {{0, 1}, {2, 3}}}}, {0, 1}, {2}},
        {"past the own single piece, not onto it", Master, {{{21, 21, 23, -1}, {{0, 1}}}}, {0, 1}, {2, 6}},
        {"unless the cell is safe", Master, {{{20, 20, 22, -1}, {{0, 1}}}}, {0, 1}, {2, 4, 6}},
    };
    for (const Case& c : cases) {
        BoardOf table(c.mode, c.stands);
        std::vector<int> values;
        for (int value : all)
            if (table.board.mayMove(1, c.pieces, value))
                values.push_back(value);
        EXPECT_EQ(values, c.values) << c.what;
    }
}

TEST(LudoRulesTest, WhereAMoveLeads)
{
    struct Case {
        const char* what;
        Mode mode;
        std::vector<Stand> stands;
        Move move;
        int step;
        std::map<int, Pieces> captured;
        std::vector<Pieces> pairs;
    };
    const Case cases[] = {
        {"to the start", Classic, {{{-1, 1, -1, -1}}, {{seat2(1), -1, -1, -1}}}, {{0}, 6}, 1, {}, {}},
        {"into the home column", Classic, {{{50, -1, -1, -1}}}, {{0}, 6}, 56, {}, {}},
        {"around again without a capture", Quick, {{{50, -1, -1, -1}}}, {{0}, 6}, 4, {}, {}},
        {"or to the cell before the start", Master, {{{46, -1, -1, -1}}}, {{0}, 6}, 0, {}, {}},
        {"home with a capture", Master, {{{49, -1, -1, -1}, {}, 1}}, {{0}, 5}, 54, {}, {}},
        {"a capture", Classic, {{{20, -1, -1, -1}}, {{seat2(23), 5, -1, -1}}}, {{0}, 3}, 23, {{2, {0}}}, {}},
        {"none on a safe cell", Classic, {{{20, -1, -1, -1}}, {{seat2(22), -1, -1, -1}}}, {{0}, 2}, 22, {}, {}},
        {"none of two together", Classic, {{{20, -1, -1, -1}}, {{seat2(23), seat2(23), -1, -1}}}, {{0}, 3}, 23, {}, {}},
        {"of two players at once",
         Classic,
         {{{20, -1, -1, -1}}, {{10, -1, -1, -1}}, {{49, -1, -1, -1}}},
         {{0}, 3},
         23,
         {{2, {0}}, {3, {0}}},
         {}},
        {"two make a pair", Master, {{{20, 23, -1, -1}}}, {{0}, 3}, 23, {}, {{0, 1}}},
        {"but not on a safe cell", Master, {{{20, 22, -1, -1}}}, {{0}, 2}, 22, {}, {}},
        {"where a pair ends", Master, {{{20, 20, -1, -1}, {{0, 1}}}}, {{0, 1}, 4}, 22, {}, {}},
        {"a pair captures a pair",
         Master,
         {{{21, 21, -1, -1}, {{0, 1}}}, {{10, 10, -1, -1}, {{0, 1}}}},
         {{0, 1}, 4},
         23,
         {{2, {0, 1}}},
         {{0, 1}}},
    };
    for (const Case& c : cases) {
        BoardOf table(c.mode, c.stands);
        ASSERT_TRUE(table.board.mayMove(1, c.move.pieces, c.move.value)) << c.what;
        const Board::Outcome outcome = table.board.move(1, c.move.pieces, c.move.value);
        EXPECT_EQ(outcome.step, c.step) << c.what;
        EXPECT_EQ(table.sides[0].pieceSteps[size_t(c.move.pieces.back())], c.step) << c.what;
        EXPECT_EQ(outcome.captured, c.captured) << c.what;
        EXPECT_EQ(table.sides[0].pairs, c.pairs) << c.what;
        for (const auto& [seat, pieces] : c.captured)
            EXPECT_EQ(table.sides[size_t(seat) - 1].pieceSteps[size_t(pieces[0])], RoadType::BASE_STEP) << c.what;
    }
}

TEST(LudoRulesTest, TwoPiecesProtectEachOtherWhileTwoAreThere)
{
    for (bool visited : {false, true}) {
        BoardOf table(Classic, {{{19, 20, 17, -1}}, {{seat2(18), seat2(15), -1, -1}}});
        Board& board = table.board;
        board.move(1, {0}, 1);
        EXPECT_TRUE(board.isProtected(2, seat2(20)));
        if (visited) {
            EXPECT_TRUE(board.move(2, {0}, 2).captured.empty());
        }
        board.move(1, {0}, 3);
        EXPECT_EQ(board.isProtected(1, 20), visited);
        EXPECT_EQ(board.move(2, {1}, 5).captured.count(1), size_t(!visited));
    }
}

TEST(LudoRulesTest, AHandOffersTheLowestValueAndTheWayOut)
{
    const auto offered = [](const Stand& stand, const std::vector<int>& hand) {
        std::string text;
        BoardOf table(Master, {stand});
        const Moves moves = table.board.getOffer(1, hand);
        for (const auto* list : {&moves.singles, &moves.pairs})
            for (const Move& move : *list)
                text += std::to_string(move.pieces.front()) + ":" + std::to_string(move.value) + " ";
        return text;
    };
    EXPECT_EQ(offered({{-1, 20, 30, 57}}, {3, 6, 5}), "0:6 1:3 2:3 ");
    EXPECT_EQ(offered({{-1, 20, 20, 57}, {{1, 2}}}, {3, 4, 2}), "1:4 ");
    EXPECT_EQ(offered({{-1, 57, 57, 57}}, {6}), "0:6 0:6 ") << "both as one in the base, and by the lowest value";
    EXPECT_EQ(offered({{-1, 20, 30, 57}}, {}), "");
    EXPECT_EQ(BoardOf(Classic, {{{54, 20, -1, -1}}}).board.getValues(1, {0}, {3, 6, 1, 3}), (std::vector<int>{3, 1}));
}

TEST(LudoRulesTest, DamagedPairsStay)
{
    BoardOf table(Master, {{{20, 20, 30, 31}, {{2, 3}}}});
    EXPECT_FALSE(table.board.getFault(1, {0}));
    for (const Pieces& pieces : {Pieces{0, 1}, Pieces{2, 3}, Pieces{0, 1, 2}, Pieces()}) {
        EXPECT_FALSE(table.board.mayMove(1, pieces, 2));
        EXPECT_THROW(table.board.move(1, pieces, 2), std::invalid_argument);
    }
}

/// Each step leads to a neighbouring cell, and all players walk the same track.
TEST(LudoRulesTest, TheWayAroundIsOneLine)
{
    for (int view = 1; view <= 4; ++view) {
        for (int step = 1; step < RoadType::MAX_STEP; ++step) {
            const Vec2 way = BoardPicture::getPos(BoardPicture::getCell(view, step + 1)) -
                             BoardPicture::getPos(BoardPicture::getCell(view, step));
            // Beside the centre, the track cuts a corner.
            EXPECT_LT(way.length(), BoardPicture::CELL_SIZE * 1.5f) << view << " " << step;
            EXPECT_GT(way.length(), BoardPicture::CELL_SIZE * 0.9f) << view << " " << step;
        }
        const int next = view % 4 + 1;
        EXPECT_EQ(BoardPicture::getCell(view, 14), BoardPicture::getCell(next, 1));
        EXPECT_EQ(BoardPicture::getCell(view, 0), BoardPicture::getCell(next, 39));
        EXPECT_EQ(Board::getTrackPlace(view, 14), Board::getTrackPlace(next, 1));
    }
    EXPECT_EQ(BoardPicture::getCell(1, 1), 71);
    EXPECT_EQ(BoardPicture::getCell(1, 0), 74);
    EXPECT_EQ(BoardPicture::getCell(4, 57), 39);
    EXPECT_EQ(BoardPicture::getPos(77), Vec2());
}

class RefereeOf : public Referee {
public:
    RefereeOf(Mode mode, int players, bool team = false) : Referee(mode, team)
    {
        for (int i = 1; i <= players; ++i)
            addPlayer(players == 2 ? 2 * i - 1 : i, 100 + i);
        begin();
    }
    /// Rolls these values one by one. After each, plays until the next roll is due, always with the first possible
    /// move.
    void play(const std::vector<int>& values)
    {
        for (int value : values) {
            roll(value);
            while (!isOver() && !mayRoll())
                if (const std::vector<Move> choices = getChoices(); choices.empty())
                    pass();
                else
                    move(choices.front());
        }
    }
    long long turn() const { return getThrower().playerId; }
};

TEST(LudoRefereeTest, SixesRollAgainAndTheThirdIsVoid)
{
    RefereeOf referee(Classic, 4);
    EXPECT_EQ(referee.roll(6).furtherRolls, 1);
    EXPECT_TRUE(referee.roll(6).pieces.empty());
    const Roll third = referee.roll(6);
    EXPECT_TRUE(third.isThirdSix);
    EXPECT_EQ(third.furtherRolls, 0);
    EXPECT_TRUE(referee.getChoices().empty());

    const Roll again = referee.rollAgain(5);
    EXPECT_TRUE(again.replacesLast);
    EXPECT_EQ(referee.getThrower().hand, (std::vector<int>{6, 6, 5}));
    EXPECT_EQ(again.pieces, (Pieces{0, 1, 2, 3}));
    EXPECT_FALSE(referee.mayMove(101, {0}, 5));
    EXPECT_FALSE(referee.mayMove(102, {0}, 6));
    EXPECT_FALSE(referee.mayMove(101, {7}, 6));
    EXPECT_TRUE(referee.mayMove(101, {0}, 6));
    referee.move({{0}, 6});
    EXPECT_FALSE(referee.canUndo());
    referee.move({{0}, 6});
    EXPECT_EQ(referee.turn(), 101);
    referee.move({{0}, 5});
    EXPECT_EQ(referee.turn(), 102);
    EXPECT_EQ(referee.find(101)->pieceSteps[0], 12);
}

TEST(LudoRefereeTest, ACaptureRollsAgainAndKeepsTheRest)
{
    RefereeOf referee(Classic, 4);
    referee.play({6, 1, 6, 2}); // player 101 gets to step 2, 102 to step 3
    referee.play({1, 1});       // players 103 and 104 stay in their base
    EXPECT_EQ(referee.turn(), 101);
    referee.roll(6);
    referee.roll(6);
    referee.roll(2);
    referee.move({{0}, 6});
    referee.move({{0}, 6});
    const MoveResult capture = referee.move({{0}, 2});
    EXPECT_EQ(capture.moves[0].captured, (std::map<long long, Pieces>{{102, {0}}}));
    EXPECT_EQ(capture.moves[0].captures, 1);
    EXPECT_TRUE(referee.mayRoll());
    EXPECT_EQ(referee.turn(), 101);
}

TEST(LudoRefereeTest, WhoLeavesIsPassedOverUntilOneIsLeft)
{
    RefereeOf four(Classic, 4), teams(Classic, 4, true);
    four.leave(101);
    EXPECT_EQ(four.turn(), 102);
    four.leave(103);
    four.pass();
    EXPECT_EQ(four.turn(), 104);
    four.leave(104);
    EXPECT_TRUE(four.isOver());
    const auto standings = four.getStandings()[0];
    for (size_t place = 0; place < 4; ++place)
        EXPECT_EQ(standings[place]->playerId, (std::array{102, 104, 103, 101}[place]));

    teams.leave(103);
    EXPECT_TRUE(teams.isOver());
    EXPECT_EQ(teams.getStandings()[0][0]->playerId, 102);
    EXPECT_EQ(teams.getStandings()[0][1]->playerId, 104);
}

TEST(LudoRefereeTest, TheMatchGoesOnWhileMoreThanOneIsLeft)
{
    Referee referee(Classic, false);
    for (int seat = 1; seat <= 3; ++seat)
        referee.addPlayer(seat, seat);
    referee.addPlayer(1, 1).isFinish = true;
    referee.begin(2);
    referee.leave(2);
    EXPECT_FALSE(referee.isOver());
    EXPECT_EQ(referee.getThrower().playerId, 3);
    referee.leave(3);
    EXPECT_TRUE(referee.isOver());
}

TEST(LudoRefereeTest, NobodyPlaysOnWhoHasStillToCaptureSomebodyAndIsTheLastOne)
{
    for (const int captures : {0, 1}) {
        Referee referee(Quick, false);
        for (int seat = 1; seat <= 3; ++seat)
            referee.addPlayer(seat, seat);
        referee.addPlayer(1, 1).isFinish = true;
        referee.addPlayer(3, 3).captures = captures;
        referee.begin(2);
        referee.leave(2);
        EXPECT_EQ(referee.isOver(), captures == 0);
    }
}

} // namespace

} // namespace ludo
