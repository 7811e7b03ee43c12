#include "app/product/yahtzee/model/GameUser.h"
#include "support/AppTest.h"

namespace yahtzee {

namespace {

class YahtzeeRoomTest : public AppTest {
protected:
    YahtzeeRoomTest()
    {
        logIn();
        app->gameUser = room;
        hear(2, R"([5,100,11,1,500,1,-1,7001,7001,[
            [7001,42,"me",1,1,0,[5,5,2,5,3],[0,1],1,0,5001,[0],[3,-1,9],12,2001,"cat.png",0,3,1,24,0],
            [7002,43,"other",0,2,0,[],[],0,0,5026,[],[-1,6],6,2007]]])");
    }
    void hear(int command, const std::string& data) { room->dataDispatch(command, json::parse(data)); }
    PlayerInfo& me() { return *room->getMyInfo(); }

    std::shared_ptr<GameUser> room = std::make_shared<GameUser>(7001, 42, "session");
};

TEST_F(YahtzeeRoomTest, TakesInTheRoomAsFarAsItIsTold)
{
    EXPECT_EQ(room->getKind(), RoomKind::Friends);
    EXPECT_TRUE(room->isMyTurn() && room->mayAct());
    EXPECT_EQ(me().held, (std::vector<int>{0, 1}));
    EXPECT_EQ(me().leftFreeRolls(), 2);
    EXPECT_EQ(me().secondsLeft, 24);
    EXPECT_TRUE(me().autoPlay);
    const PlayerInfo& other = *room->getOpponent();
    EXPECT_EQ(other.dice, kNoDice);
    EXPECT_EQ(other.sheet.getScore(2), 6);
    EXPECT_TRUE(other.sheet.isOpen(3) && !other.autoPlay);
    EXPECT_EQ(other.skinId, 2007);
    hear(2, R"([5,100,11,1,500,1,-1,7001,7001,[[7002,43,"other",0,2,0,[],[],0,0,5026,[],[],6,2999]]])");
    EXPECT_EQ(other.skinId, PlayerInfo::kPlainDice) << "dice that are newer than the client";
    // A filled box stays filled, and a player missing from the list stays in the room.
    hear(2, R"([5,100,11,1,500,1,-1,7001,7001,[[7001,42,"me",1,1,0,[5,5,2,5,3],[],1,0,5001,[],[-1,6]]]])");
    EXPECT_EQ(me().sheet.getScore(Ones), 3);
    EXPECT_TRUE(room->getOpponent());
}

TEST_F(YahtzeeRoomTest, WhatAShortRowLeavesOutStaysAsItWas)
{
    const auto tell = [this](const std::string& turn) {
        hear(2, "[5,100,11,1,500,1,-1,7001," + turn + R"(,[[7001,42,"me",1,1],[7002]]])");
    };
    tell("7001");
    EXPECT_EQ(me().dice, (Dice{5, 5, 2, 5, 3}));
    EXPECT_EQ(me().held, (std::vector<int>{0, 1}));
    EXPECT_EQ(me().leftFreeRolls(), 2);
    EXPECT_EQ(me().sheet.total, 12);
    EXPECT_EQ(me().petId, 5001);
    EXPECT_TRUE(me().autoPlay);
    EXPECT_EQ(room->getOpponent()->nickname, "other");
    EXPECT_EQ(room->getOpponent()->skinId, 2007);
    tell("7002");
    tell("7001");
    EXPECT_FALSE(areRolled(me().dice)) << "a new turn has come";
}

TEST_F(YahtzeeRoomTest, ATurnThatIsToldAgainLeavesTheDiceAlone)
{
    hear(11, "7001");
    EXPECT_TRUE(areRolled(me().dice));
    hear(8, "[0,2,0,12,0,0,0,[5,5,2,5,3]]");
    EXPECT_EQ(me().sheet.getScore(2), 2) << "of the dice that the message brings";
    hear(11, "7001");
    EXPECT_FALSE(areRolled(me().dice)) << "in a challenge the player's next turn follows";
}

TEST_F(YahtzeeRoomTest, TheAnswerToARollDecides)
{
    app->userData->setDiamonds(50);
    room->askRoll();
    EXPECT_FALSE(room->mayAct());
    hear(4, "[1]");
    EXPECT_TRUE(room->mayAct()) << "refused";
    EXPECT_EQ(me().dice[2], 2);
    hear(4, "[0,[5,5,5,5,5],2,0,0]");
    EXPECT_EQ(me().usedFreeRolls, 2);
    hear(4, "[0,[5,5,5,5,6],3,1,1,1,-1]");
    EXPECT_EQ(app->userData->getDiamonds(), 50);
    hear(4, "[0,[5,5,5,5,6],3,1,1,1,37]");
    EXPECT_EQ(app->userData->getDiamonds(), 37);
    EXPECT_FALSE(me().hasRolls());
}

TEST_F(YahtzeeRoomTest, HoldsThatAreOnTheirWayCount)
{
    room->toggle(3);
    room->toggle(4);
    hear(6, "[0,[0,1,3],0]"); // sent before the server received the second hold
    EXPECT_EQ(me().held, (std::vector<int>{0, 1, 3, 4}));
    hear(6, "[0,[0,1,3,4],0]");
    hear(6, "[0,[],1]");
    EXPECT_EQ(me().held.size(), 4u) << "nothing that counts";
}

TEST_F(YahtzeeRoomTest, WhoLeavesAMatchStaysUntilItsResult)
{
    hear(42, "[7002]");
    EXPECT_TRUE(room->getOpponent()->hasLeft);
    hear(10, "[]");
    EXPECT_TRUE(room->isOver());
    EXPECT_EQ(room->result->winnerId, -1);
    EXPECT_TRUE(room->getOpponent());
}

TEST_F(YahtzeeRoomTest, BeforeTheMatchALeftSeatIsFree)
{
    room->room_state = 0;
    hear(42, "[7002]");
    EXPECT_FALSE(room->getOpponent());
    hear(42, "[-1]");
    EXPECT_TRUE(room->hasLeft);
}

} // namespace

} // namespace yahtzee
