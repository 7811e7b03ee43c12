#include "app/GameIds.h"
#include "app/product/yahtzee/views/YahtzeeGameScene.h"
#include "app/product/yahtzee/views/result/Outcome.h"
#include "support/StrangerTest.h"

namespace yahtzee {

namespace {

class DiceFoundTest : public StrangerTest<GameUser> {
protected:
    DiceFoundTest() : StrangerTest(GAME_YAHTZEE_ID) {}
};

/// The server may end a match with an empty list.
TEST_F(DiceFoundTest, WhoHasMorePointsDoesNotReadThatHeHasLost)
{
    hear(2, R"([5,100,12,0,200,1,-1,0,7001,[[7001,42,"me",1,1],[5001,43,"b",1,2]]])");
    app->enterScene("yahtzee/views/YahtzeeGameScene", {});
    advance(0);
    hear(11, "7001");
    hear(4, "[0,[6,6,6,6,5],1,0,0]");
    hear(8, "[0,13,29,29,0,0,0,[6,6,6,6,5]]");
    advance(5);
    hear(10, "[]");
    advance(5);
    EXPECT_NE(getOutcome(*room), Outcome::Lost);
}

} // namespace

} // namespace yahtzee
