/*
 * Opens a Yahtzee board in room 100 and feeds it scripted server entries through hear(). The tests
 * then act as the player on the board, and check the roll button, the lines in `asked` or the dice
 * held in the room model.
 */
#include "app/GameIds.h"
#include "app/product/yahtzee/views/YahtzeeGameScene.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "support/StrangerTest.h"

namespace {

using namespace yahtzee;

/// The board, and a server that others have written: the test speaks for it, entry by entry.
class YahtzeeStrangerTest : public StrangerTest<GameUser> {
protected:
    YahtzeeStrangerTest() : StrangerTest(GAME_YAHTZEE_ID)
    {
        hear(2, "[5,100,10,0,200,1,0,0,7001," + kPlayers + "]");
        app->enterScene("yahtzee/views/YahtzeeGameScene", {});
        advance(0);
    }

    static Board& board() { return dynamic_cast<YahtzeeGameScene&>(*AppBase::getRunningScene()).board(); }
    static bool canRoll() { return board().buttons().getRoll().enabled(); }

    const std::string kPlayers = R"([[7001,42,"me",1,1,0,[-1,-1,-1,-1,-1],[]],[5001,0,"b",1,2,0]])";
};

TEST_F(YahtzeeStrangerTest, ARollWithoutAnAnswerIsNotTheEnd)
{
    hear(11, "7001");
    ASSERT_TRUE(canRoll());
    board().onRoll();
    board().refresh();
    // Hearing the same turn again must not free the button while a roll is still unanswered.
    hear(11, "7001");
    EXPECT_FALSE(canRoll()) << "it is on its way";
    advance(9);
    EXPECT_EQ(asked, (Lines{"3 {}", R"(1 ["session",100,7001,42])"})) << "how do things stand?";
    // The room comes back with an empty player list, and the turn of 7001 must still enable the
    // roll.
    for (const auto& [command, data] :
         {std::pair(2, "[5,100,10,0,200,1,0,0,7001,[]]"), std::pair(30, "[]"), std::pair(11, "7001")})
        hear(command, data);
    EXPECT_TRUE(canRoll()) << "also when the room is told without its players";
}

TEST_F(YahtzeeStrangerTest, ARefusedHoldIsTakenBack)
{
    hear(11, "7001");
    hear(4, "[0,[1,2,3,4,6],1,0,0]");
    advance(3);
    for (int die : {1, 4})
        board().onHold(die);
    hear(6, "[0,[1],0]");
    // The second hold ends in 1 and is refused, so die 4 is let go and die 1 stays.
    hear(6, "[0,[1,4],1]");
    EXPECT_EQ(room->getMyInfo()->held, std::vector<int>{1});
}

} // namespace
