#include "app/Game.h"
#include "app/GameIds.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "packages/mvc/Views.h"
#include "support/StrangerTest.h"

namespace ludo {

namespace {

/// The match scene, and a server that others have written: the test speaks for it, entry by entry.
class LudoStrangerTest : public StrangerTest<GameUser> {
protected:
    LudoStrangerTest() : StrangerTest(GAME_LUDO_ID) {}

    void open(RoomKind kind = FourPlayers)
    {
        GameEntryArgs args;
        args.hid = kind;
        app->enterScene("ludo/views/TolvaneGameScene", args);
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::MATCH_OVER); }));
    }
    /// Two players. The own one holds these dice, and his pieces stand on these steps.
    void hearRoom(const std::string& steps = "[5,20,-1,-1]", const std::string& hand = "[]", int type = 3)
    {
        hear(2, "[5,100," + std::to_string(type) + ",1,500,1,2,[2,6],0,7001,[[7001,\"me\",1,1,\"\"," + hand + "," +
                    steps + ",[],0,[],1,0,0,0,42],[7003,\"c\",3,1,\"\",[],[-1,-1,-1,-1],[],0,[],1,0,0,0,44]]]");
    }
    void roll(const std::string& rest)
    {
        hear(4, "[0,7001," + rest + "]");
        advance(1);
    }
    Lines news() { return std::exchange(asked, {}); }

    static TolvaneGameScene& match() { return dynamic_cast<TolvaneGameScene&>(*AppBase::getRunningScene()); }
    static bool canRoll() { return match().find("head_1")->find("btn_shaizi_bg")->isTouched; }
    static bool canTouch(int piece) { return match().seatAt(1)->pieces.find(piece)->canBeTouched(); }
};

TEST_F(LudoStrangerTest, TheRoomToldAgainTakesNoTurnAway)
{
    open();
    hearRoom();
    hear(11, "[7001,1]");
    hearRoom();
    EXPECT_TRUE(canRoll());
    roll("3,[0,1],1,7001,0,0,0");
    hearRoom("[5,20,-1,-1]", "[3]");
    hear(11, "[7001,0]");
    EXPECT_FALSE(canRoll());
    EXPECT_TRUE(canTouch(0) && canTouch(1));
}

TEST_F(LudoStrangerTest, ARollIsAskedForOnce)
{
    open();
    hearRoom();
    hear(11, "[7001,1]");
    tap(match().find("head_1")->find("btn_shaizi_bg"));
    EXPECT_EQ(news(), Lines{"3 []"});
    hearRoom();
    hear(11, "[7001,1]");
    advance(1);
    EXPECT_FALSE(canRoll());
    EXPECT_EQ(news(), Lines());
}

TEST_F(LudoStrangerTest, ARoomThatWasThereBeforeTheSceneShowsAtOnce)
{
    hearRoom();
    open(TeamUp);
    EXPECT_TRUE(match().find("containt")->visible());
    EXPECT_TRUE(match().seatAt(3)->playerModel);
}

TEST_F(LudoStrangerTest, TellsOnceThatThereIsNoChoice)
{
    struct Case {
        const char* roll;
        Lines asked;
    };
    open();
    for (const Case& c :
         {Case{"3,[],1,7001,0,0,0", {"30 [7001]"}}, Case{"3,[0,1],1,7001,0,0,0", {}},
          Case{"6,[],1,7001,0,0,0", {"30 [7001]"}}, Case{"6,[],1,7001,0,0,1", {}}, Case{"6,[],1,7001,0,0", {}}}) {
        hearRoom();
        hear(11, "[7003,1]");
        hear(11, "[7001,1]");
        roll(c.roll);
        advance(3);
        EXPECT_EQ(news(), c.asked) << c.roll;
    }
    // A single piece is no choice, unless several values can move it.
    hearRoom("[5,57,57,57]");
    hear(11, "[7003,1]");
    hear(11, "[7001,1]");
    roll("6,[],1,7001,0,0,1");
    roll("3,[0],1,7001,0,0,0");
    advance(3);
    EXPECT_EQ(news(), Lines());
}

TEST_F(LudoStrangerTest, WhileAnAnswerIsDueNothingElseCanBeAsked)
{
    open();
    hearRoom("[5,57,57,57]");
    hear(11, "[7001,1]");
    roll("3,[0],1,7001,0,0,0");
    EXPECT_TRUE(canTouch(0));
    advance(3);
    EXPECT_EQ(news(), Lines{"30 [7001]"});
    EXPECT_FALSE(canTouch(0));

    hear(11, "[7003,1]");
    hear(11, "[7001,1]");
    roll("3,[0],1,7001,0,0,0");
    match().seatAt(1)->pieces.find(0)->func_click();
    advance(3);
    EXPECT_EQ(news(), Lines{"5 [7001,[0],3]"}) << "a move is under way";
}

TEST_F(LudoStrangerTest, ARefusedUndoGivesThePiecesBack)
{
    app->userData->setDiamonds(100);
    open();
    hearRoom();
    hear(11, "[7001,1]");
    for (const char* answer : {"[2,0,100]", "[1,0,0]"}) {
        hear(11, "[7003,1]");
        hear(11, "[7001,1]");
        roll("3,[0,1],1,7001,0,0,0");
        tap(match().find("refresh_cont")->find("btn_refresh"));
        EXPECT_EQ(news(), Lines{"7 []"});
        EXPECT_FALSE(canTouch(0));
        hear(8, answer);
        EXPECT_TRUE(canTouch(0));
    }
    EXPECT_TRUE(match().search([](const Node& node) { return dynamic_cast<const PopUpLudoAlert*>(&node); }));
}

TEST_F(LudoStrangerTest, WhoComesBackAfterHisRollSaysAgainThatHeHasNoChoice)
{
    open();
    hearRoom("[-1,-1,-1,-1]");
    hear(11, "[7001,1]");
    roll("3,[],1,7001,0,0,0");
    room->resync();
    news();
    hearRoom("[-1,-1,-1,-1]", "[3]");
    hear(11, "[7001,0]");
    EXPECT_EQ(news(), Lines{"30 [7001]"});
}

TEST_F(LudoStrangerTest, AfterALoginTheMatchMayBeToldBeforeTheRoom)
{
    open();
    hearRoom("[5,20,-1,-1]");
    hear(11, "[7003,1]");
    room->resync();
    news();
    hear(6, "[0,[[7003,[0],30,{},[],0,0,0,6]],[],7003]");
    hear(14, "[7003,1]");
    hear(11, "[7001,0]");
    EXPECT_EQ(news(), Lines()) << "he may have a choice";
    hearRoom("[5,20,-1,-1]", "[3]");
    EXPECT_TRUE(canTouch(0) && canTouch(1));
    EXPECT_TRUE(match().seatAt(3)->isAutoPlay());
    EXPECT_EQ(room->getPlayerInfo(7003)->pieceSteps[0], -1) << "the room has it from after that move";
}

TEST_F(LudoStrangerTest, WhoMovesBeforeHisTurnIsToldMovesOnce)
{
    open();
    hearRoom();
    room->resync();
    news();
    hearRoom("[5,20,-1,-1]", "[3]");
    hear(10, "[7001,[0,1]]");
    match().seatAt(1)->pieces.find(0)->func_click();
    EXPECT_EQ(news(), Lines{"5 [7001,[0],3]"});
    hear(11, "[7001,0]");
    EXPECT_FALSE(canTouch(0) || canTouch(1));
}

TEST_F(LudoStrangerTest, AGiftOnTheWayBackBringsNoRoll)
{
    open();
    hearRoom();
    room->resync();
    room->setReconnection(false); // as the line does when he says something
    hearRoom("[5,20,-1,-1]", "[3]");
    hear(11, "[7001,0]");
    EXPECT_FALSE(canRoll());
    EXPECT_TRUE(canTouch(0));
}

TEST_F(LudoStrangerTest, AfterAutoPlayHeCanGoOn)
{
    open();
    hearRoom();
    for (const char* end : {"14 [7001,0]", "13 [0]"}) {
        hear(11, "[7003,1]");
        hear(11, "[7001,1]");
        tap(match().find("head_1")->find("btn_shaizi_bg"));
        EXPECT_EQ(news(), Lines{"3 []"});
        hear(14, "[7001,1]"); // too late for his roll
        EXPECT_FALSE(canRoll());
        hear(atoi(end), end + 3);
        EXPECT_TRUE(canRoll()) << end;
        advance(1);
    }
}

TEST_F(LudoStrangerTest, NobodyWaitsForWhoCannotMoveWhatTheServerHasRolledForHim)
{
    open();
    hearRoom("[-1,-1,-1,-1]");
    hear(14, "[7001,1]");
    hear(11, "[7001,1]");
    hear(4, "[0,7001,3,[],1,7001,0,0,0]");
    advance(4);
    EXPECT_EQ(news(), Lines{});
    hear(14, "[7001,0]");
    EXPECT_EQ(news(), Lines{"30 [7001]"});
}

TEST_F(LudoStrangerTest, WhoMovesToAnotherSeatLeavesHisOwn)
{
    open(PrivateRoom);
    const auto hearSeats = [this](int mine, int other) {
        hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\"," + std::to_string(mine) +
                    ",1,\"\",[],[-1,-1,-1,-1],[],0,[],1,0,0,0,42],[7003,\"c\"," + std::to_string(other) +
                    ",1,\"\",[],[-1,-1,-1,-1],[],0,[],1,0,0,0,44]]]");
    };
    hearSeats(2, 3);
    EXPECT_TRUE(match().seatAt(2)->playerModel);
    hearSeats(1, 3); // whose owner has gone
    EXPECT_FALSE(match().seatAt(2)->playerModel);
    EXPECT_FALSE(match().seatAt(2)->pieces.find(0));
    EXPECT_EQ(match().seatOf(7003), match().seatAt(3));
}

TEST_F(LudoStrangerTest, TheTimeThatWasLeftBelongsToOneTurn)
{
    open();
    hearRoom();
    hear(11, "[7001,1]");
    hear(2, "[5,100,3,1,500,1,2,[2,6],0,7001,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42,5,1]]]");
    hear(11, "[7003,1]");
    hear(11, "[7001,1]");
    EXPECT_EQ(room->turnSeconds, 0) << "a whole one";
}

TEST_F(LudoStrangerTest, WhoHasLostNoPieceIsNoVictim)
{
    open();
    hearRoom("[1,5,-1,-1]");
    hear(11, "[7001,1]");
    roll("4,[0,1],1,7001,0,0,0");
    hear(6, "[0,[[7001,[0],5,{\"7003\":[]},[],0,0,0,4]],[],7001]");
    advance(2);
    const SeatPieces& pieces = match().seatAt(1)->pieces;
    EXPECT_NE(pieces.find(0)->position().x, pieces.find(1)->position().x) << "they make room for each other";
}

TEST_F(LudoStrangerTest, WhoHasComeBackIsNoLongerGone)
{
    open();
    hearRoom();
    const Node& sign = *match().find("head_3")->find("getout");
    hear(42, "[7003,0]");
    EXPECT_TRUE(sign.visible());
    hearRoom();
    EXPECT_FALSE(sign.visible());
}

TEST_F(LudoStrangerTest, WhoIsSentAwayReadsWhy)
{
    open();
    hearRoom();
    hear(42, "[7001,1]");
    ASSERT_TRUE(wait([this] { return !messages().empty(); }));
    EXPECT_EQ(messages().at(1), Game::current().text("LUDO_TIP_LEFT"));
}

TEST_F(LudoStrangerTest, NobodyStaysAtATableThatHasRefusedHim)
{
    open();
    hearRoom();
    hear(1, "[7]");
    advance(0.1f);
    EXPECT_EQ(AppBase::getRunningScene()->sceneName, "ludo/views/LudoHallScene");
}

} // namespace

} // namespace ludo
