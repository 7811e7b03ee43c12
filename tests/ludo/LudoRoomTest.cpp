/*
 * Feeds the model of a ludo room with messages as the server sends them, a command number and a
 * JSON list, and checks the records that result. The constructor first hears command 2 with four
 * players, and each test goes on from that state. hear() only changes the room, while told() also
 * returns what the listeners of that message type receive. The later tests play short runs of
 * turns, rolls and moves, where the order counts because each message builds on the hand and the
 * steps left by the one before.
 */
#include "app/product/ludo/model/GameUser.h"
#include "support/AppTest.h"

namespace ludo {

namespace {

class LudoRoomTest : public AppTest {
protected:
    LudoRoomTest()
    {
        app->gameUser = room;
        // The fields are told apart by their position alone. A row may end early: the first has
        // two more values than the others.
        hear(2, R"([5,100,3,2,500,1,4,[2,6,12],0,7003,[
            [7001,"me",3,1,"cat.png",[6],[-1,0,20,20],[[3,2]],1,[3],1,2,0,0,42,12.5,1],
            [7002,"",4,1,"",[],[1,5,57,-1],[],-1,[],0,0,0,1,43],
            [7003,"c",1,1,"",[],[-1,-1,-1,-1],[],0,[],0,0,1,0,44],
            [7004,"d",2,0,"",[],[-1,-1,-1,-1],[],0,[],0,0,1,0,45]]])");
    }
    void hear(int command, const std::string& data) { room->dataDispatch(command, json::parse(data)); }
    // Listens just for the length of one message and returns a copy of it, or nothing if the room
    // did not pass it on. The listener refers to a local variable, so it must be removed before
    // the return.
    template <class Message> std::optional<Message> told(const std::string& data)
    {
        std::optional<Message> message;
        auto listener = room->listen<Message>(*scene, [&](const Message& heard) { message = heard; });
        hear(Message::command, data);
        listener.remove();
        return message;
    }

    std::shared_ptr<GameUser> room = std::make_shared<GameUser>(7001, 42, "session");
};

TEST_F(LudoRoomTest, TakesInTheRoom)
{
    EXPECT_EQ(room->entry_id, 5);
    EXPECT_EQ(room->room_id, 100);
    EXPECT_EQ(room->getMode(), Master);
    // Together 2000, which is four times the 500 in the message.
    EXPECT_EQ(room->getPrizes(), (std::vector<long long>{1500, 500}));
    EXPECT_EQ(room->getThrower()->nickname, "c");
    EXPECT_FALSE(room->isThrower());
    const PlayerInfo& me = *room->getMyInfo();
    // The hand is put together from two lists of the row, [6] and [3], in this order.
    EXPECT_EQ(me.hand, (std::vector<int>{6, 3}));
    EXPECT_EQ(me.pieceSteps, (std::array<int, 4>{-1, 0, 20, 20}));
    // The pair is sent as [3,2], and asking with one of its pieces gives both. They stand on the
    // same step, 20.
    EXPECT_EQ(me.getUnit(2), (Pieces{3, 2}));
    EXPECT_EQ(me.captures, 2);
    EXPECT_EQ(me.progress_time, 12.5);
    EXPECT_TRUE(me.wantsUndo && !me.isFinish);
    EXPECT_EQ(me.getIcon(), "http://pictures/cat.png");
    EXPECT_FALSE(room->hasNoUndosLeft());
    EXPECT_FALSE(room->getPlayerInfo(7004)->inPlay);

    std::string seats;
    // The seats are turned so that the player's own becomes view 1. Here it is seat 3, so seats 3,
    // 4, 1, 2 become views 1, 2, 3, 4. Partners sit opposite: views 2 and 4.
    for (const auto& [view, player] : room->getRoomPlayers())
        seats += std::to_string(view) + ":" + std::to_string(player->playerId) + " ";
    EXPECT_EQ(seats, "1:7001 2:7002 3:7003 4:7004 ");
    EXPECT_EQ(room->getPartner(7002)->playerId, 7004);
}

TEST_F(LudoRoomTest, APairThatStandsApartIsReported)
{
    // Pieces 0 and 1 are named as a pair but stand on 20 and 21.
    hear(2, R"([5,100,3,2,500,1,4,[2],0,7001,[[7002,"b",4,1,"",[],[20,21,-1,-1],[[0,1]],0,[],0,0,0,0,43]]])");
    EXPECT_EQ(errors.size(), 1u);
    errors.clear();
}

TEST_F(LudoRoomTest, LaterMessagesChangeWhatTheyName)
{
    // Holds the record itself, to show that later messages change it in place and that it goes
    // when the player loses the seat.
    const Ref<PlayerInfo> other = room->getPlayerInfo(7002);
    // An empty message still reaches the listeners, but leaves the room as it was.
    EXPECT_TRUE(told<RoomInfo>("[]"));
    EXPECT_EQ(room->room_id, 100);
    // The message does not say whether player 7002 has finished, and leaves out player 7003.
    hear(2, R"([5,100,3,2,500,1,4,[2],0,7001,[[7002,"new",4,1,"",[],[2,2,2,2],[],0,[],0,0,0,null,43]]])");
    EXPECT_EQ(other->nickname, "new");
    EXPECT_TRUE(other->isFinish);
    EXPECT_TRUE(room->getPlayerInfo(7003));
    EXPECT_TRUE(room->hasNoUndosLeft());
    // This list names only one player. The others stay until somebody else takes their seat.
    hear(2, R"([5,100,4,2,500,0,4,[2],0,0,[[7003,"c",1,1,"",[],[],[],0,[],0,0,0,0,44]]])");
    EXPECT_TRUE(other);
    // Player 7005 takes seat 4, which belonged to 7002. That record goes and the number of players
    // stays at four.
    hear(2, R"([5,100,4,2,500,0,4,[2],0,0,[[7005,"e",4,1,"",[],[],[],0,[],0,0,0,0,46]]])");
    EXPECT_FALSE(other);
    EXPECT_EQ(room->roomPlayers.size(), 4u);
    hear(2, "[5,100,2,1,500,0,4,[2],0]");
    EXPECT_TRUE(room->isTeam) << "in this kind of room, whatever the flag says";
}

TEST_F(LudoRoomTest, ReadsWhatTheSceneThenPlays)
{
    const Roll roll = *told<Roll>("[0,7002,6,[1,2],1,7004,1,0,2]");
    EXPECT_EQ(roll.playerId, 7002);
    EXPECT_EQ(roll.value, 6);
    EXPECT_EQ(roll.pieces, (Pieces{1, 2}));
    EXPECT_EQ(roll.ownerId, 7004);
    EXPECT_TRUE(roll.replacesLast && !roll.isThirdSix);
    EXPECT_EQ(roll.furtherRolls, 2);
    // The last field may be missing and then reads as none.
    EXPECT_FALSE(told<Roll>("[0,7002,6,[1,2],1,7004,1]")->furtherRolls);

    // The captures arrive either as an object or as a string that holds one. Both must give the
    // same map.
    for (const char* captures : {R"({"7003":[0,3]})", R"("{\"7003\":[0,3]}")"}) {
        const MoveResult moves =
            *told<MoveResult>("[0,[[7002,[1],9," + std::string(captures) + ",[[0,2]],1,15,4,4]],[2],7004]");
        const MoveRow& move = moves.moves.at(0);
        EXPECT_EQ(move.playerId, 7002);
        EXPECT_EQ(move.pieces, Pieces{1});
        EXPECT_EQ(move.step, 9);
        EXPECT_EQ(move.captured, (std::map<long long, Pieces>{{7003, {0, 3}}}));
        EXPECT_EQ(move.pairs, (std::vector<Pieces>{{0, 2}}));
        EXPECT_EQ(move.exp, 15);
        EXPECT_EQ(move.captures, 4);
        EXPECT_EQ(move.value, 4);
        EXPECT_EQ(moves.pieces, Pieces{2});
        EXPECT_EQ(moves.throwerId, 7004);
    }
    EXPECT_TRUE(room->getPlayerInfo(7002)->isFinish);
    EXPECT_EQ(told<UndoResult>("[0,3,88]")->diamonds, 88);
    EXPECT_TRUE(told<Turn>("[7002,1]")->isCanRoll);
    EXPECT_EQ(told<AutoPlay>("[7002,1]")->status, true);
    // A bare number instead of a list names the player and means that auto play is off.
    EXPECT_EQ(told<AutoPlay>("7002")->playerId, 7002);
    EXPECT_FALSE(told<AutoPlay>("7002")->status);
    EXPECT_EQ(told<Gift>("[7002,7003,11,5]")->count, 5);
    EXPECT_EQ(told<Ranks>("[[7002,1,true],[7003,2]]")->rows.size(), 2u);
    // The ranks are also written into the records of the players, not just passed on.
    EXPECT_EQ(room->getPlayerInfo(7002)->ranking, 1);
    EXPECT_EQ(room->getPlayerInfo(7003)->ranking, 2);
    // Only state 0 begins the match and takes over the number of players. With state 1 or an empty
    // message the count stays at 4.
    EXPECT_EQ(told<GameStart>("[1,3]")->state, 1);
    EXPECT_NE(told<GameStart>("[]")->state, 0);
    EXPECT_EQ(room->playerCount, 4) << "it has not begun";
    EXPECT_TRUE(told<GameStart>("[0,3]"));
    EXPECT_EQ(room->playerCount, 3);
}

TEST_F(LudoRoomTest, TheResultIsTheEnd)
{
    EXPECT_TRUE(told<PlayerLeft>("[7002,1]"));
    EXPECT_TRUE(room->getPlayerInfo(7002)->isOffLine);
    const std::string row = R"([7001,"me",1,900,4,5,66,7])";
    // Without teams the rows come as one flat list, yet they are stored as a single group, so both
    // kinds are read as ranking[group][row].
    const Result alone = *told<Result>("[0,0,[" + row + "],1]");
    EXPECT_EQ(alone.isOffline, Result::Removal);
    EXPECT_EQ(alone.ranking.at(0).at(0).count, 900);
    const Result teams = *told<Result>("[1,1,[[" + row + "],[" + row + "]]]");
    EXPECT_EQ(teams.resultType, 1);
    EXPECT_EQ(teams.ranking.at(1).at(0).exp, 7);
    // Once a result has come, a player who leaves is neither passed on nor marked. Before it, the
    // same message did both.
    EXPECT_FALSE(told<PlayerLeft>("[7003,1]"));
    EXPECT_FALSE(room->getPlayerInfo(7003)->isOffLine);
}

TEST_F(LudoRoomTest, AMoveChangesTheRecordsByItself)
{
    // Returns a copy of the hand as it is at that moment.
    const auto hand = [this](long long id) { return room->getPlayerInfo(id)->hand; };
    hear(11, "[7002,1]");
    // The 6 and the 4 are both in the hand before the move. Its last value, 4, says which one is
    // used: 1 + 4 = 5 for piece 0, and the 6 remains.
    hear(4, "[0,7002,6,[],1,7002,0,0,1]");
    hear(4, "[0,7002,4,[0],1,7002,0,0,0]");
    // The message names no thrower, so the mover has also rolled.
    hear(6, R"([0,[[7002,[0],5,{"7003":[1]},[],0,0,1,4]],[1]])");
    EXPECT_EQ(hand(7002), std::vector<int>{6});
    EXPECT_EQ(room->getPlayerInfo(7002)->pieceSteps[0], 5);
    EXPECT_EQ(room->getPlayerInfo(7002)->captures, 1);
    EXPECT_EQ(room->movable.pieces, Pieces{1});
    EXPECT_FALSE(room->isReconnection);
    // From 5 a six leads to 11 and not to 20. The room notices that its steps no longer agree with
    // the message.
    hear(6, "[0,[[7002,[0],20,{},[],0,0,1,6]],[]]");
    EXPECT_TRUE(room->isReconnection) << "a six does not lead there";
}

TEST_F(LudoRoomTest, InAQuickMatchTheOthersReturnOnceOneHasArrived)
{
    hear(2, R"([5,100,3,3,500,1,4,[2],0,7002,[[7002,"b",4,1,"",[],[55,20,3,-1],[],0,[],0,1,0,0,43]]])");
    hear(11, "[7002,1]");
    hear(4, "[0,7002,2,[0],1,7002]");
    // 55 + 2 = 57 brings piece 0 home. The message says nothing of the others, so the room itself
    // sends them from 20 and 3 back to -1.
    hear(6, "[0,[[7002,[0],57,{},[],0,0,1,2]],[]]");
    EXPECT_EQ(room->getPlayerInfo(7002)->pieceSteps, (std::array<int, 4>{57, -1, -1, -1}));
}

TEST_F(LudoRoomTest, VoidSixesCannotBeChosenUnlessTheRollIsTakenBack)
{
    // A reference, unlike the copies in the test above, so it shows the hand after each later
    // message.
    const std::vector<int>& hand = room->getPlayerInfo(7002)->hand;
    hear(11, "[7002,1]");
    hear(4, "[0,7002,6,[],1,7002,0,0,1]");
    hear(4, "[0,7002,6,[],1,7002,0,0,1]");
    // The third six is marked as such and empties the hand.
    hear(4, "[0,7002,6,[],1,7002,0,1,0]");
    EXPECT_EQ(hand, std::vector<int>());
    EXPECT_FALSE(room->mayRoll);
    // This roll replaces the last one. The first two sixes count again and the 3 stands in for the
    // third, so the room must remember them after the hand is emptied.
    hear(4, "[0,7002,3,[0],1,7002,1,0,0]");
    EXPECT_EQ(hand, (std::vector<int>{6, 6, 3}));
}

} // namespace

} // namespace ludo
