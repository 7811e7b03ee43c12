#include "app/Game.h"
#include "app/GameIds.h"
#include "app/product/ludo/config/LudoConfigHelp.h"
#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/guide/Hints.h"
#include "app/product/ludo/views/guide/LudoGuide.h"
#include "app/product/ludo/views/hall/LudoCreateLayer.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "app/product/ludo/views/panel/LudoGameWinRank.h"
#include "app/product/ludo/views/popup/PopUpLudoAlert.h"
#include "app/product/ludo/views/result/LudoResultLayer.h"
#include "app/utils/common/Formats.h"
#include "app/utils/views/match/TurnRing.h"
#include "engine/nodes/Label.h"
#include "engine/nodes/Sprite.h"
#include "engine/ui/TextField.h"
#include "packages/mvc/Views.h"
#include "support/StandInHost.h"
#include "support/StrangerTest.h"

#include <set>

namespace ludo {

namespace {

class LudoStrangerTest : public StrangerTest<GameUser> {
protected:
    LudoStrangerTest() : StrangerTest(GAME_LUDO_ID, ",0.0,0.0") {}

    void open(RoomKind kind = FourPlayers)
    {
        GameEntryArgs args;
        args.hid = kind;
        app->enterScene("ludo/views/TolvaneGameScene", args);
        ASSERT_TRUE(wait([this] { return room->hasEventListener(GameUser::MATCH_OVER); }));
    }
    /// Sends the room message of a match of two that has begun.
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
    static bool canRoll() { return match().find("head_1")->find("btn_shaizi_bg")->isClickable; }
    static bool canTouch(int piece) { return match().seatAt(1)->pieces.find(piece)->canBeTouched(); }
};

TEST_F(LudoStrangerTest, APieceWalksNoFurtherThanTheBoardIsLong)
{
    open();
    room->room_wanfa = 7;
    hearRoom();
    hear(6, "[0,[[7001,[0],9,{},[],0,0,0,200000000]],[],7001]");
    const double before = Clock::monotonic();
    advance(1);
    EXPECT_LT(Clock::monotonic() - before, 5);
    EXPECT_EQ(room->getPlayerInfo(7001)->pieceSteps[0], 9);
}

TEST_F(LudoStrangerTest, TheResultStaysOnceThePlayerHasLeft)
{
    open();
    hearRoom();
    hear(55, R"([[42,[7001,0]],[12,[0,[[7003,"c",1,1000],[7001,"me",2,0]]]]])");
    advance(6);
    EXPECT_TRUE(match().search([](const Node& node) { return dynamic_cast<const LudoResultLayer*>(&node); }));
}

/// A server may name the places of all players before the result.
TEST_F(LudoStrangerTest, WhoeverHasFinishedReadsThatTheOthersPlayOnOnlyIfTheyDo)
{
    open();
    hearRoom();
    hear(11, "[7003,1]");
    const auto* watching = match().find("head_1")->find("watching");
    hear(18, "[[7001,1,1]]");
    advance(4);
    EXPECT_TRUE(watching->visible());
    hear(18, "[[7003,2,1]]");
    EXPECT_FALSE(watching->visible());
}

TEST_F(LudoStrangerTest, AMoveThatIsToldTwiceLeadsHomeOnce)
{
    open(TeamUp);
    hear(2, R"([5,100,2,1,500,1,4,[2],1,7001,[[7001,"me",1,1,"",[],[57,57,57,56],[],0,[],1,0,0,0,42],
            [7002,"b",2,1,"",[],[5,-1,-1,-1],[],0,[],1,0,0,0,43],[7003,"c",3,1,"",[],[5,-1,-1,-1],[],0,[],1,0,0,0,44],
            [7004,"d",4,1,"",[],[5,-1,-1,-1],[],0,[],1,0,0,0,45]]])");
    hear(11, "[7001,1]");
    roll("1,[3],1,7001,0,0,0");
    const auto comeHome = [this] {
        hear(6, "[0,[[7001,[3],57,{},[],1,0,0,1]],[],7001]");
        hear(11, "[7002,1]");
        advance(2);
        return match().find("head_1")->find("title")->childCount() > 0;
    };
    EXPECT_TRUE(comeHome());
    advance(4);
    EXPECT_FALSE(comeHome());
}

TEST_F(LudoStrangerTest, WhoIsOutDoesNotLogInAgainWhileSomethingMoves)
{
    open();
    hearRoom();
    hear(4, "[0,7003,6,[0],1,7003,0,0,1]"); // an opponent's die rolls on the screen
    hear(42, "[7001,0]");
    news();
    room->line->reconnect();
    EXPECT_EQ(news(), Lines());
}

TEST_F(LudoStrangerTest, WhoLeavesHasNotBeenRemoved)
{
    open();
    hearRoom();
    match().onMenuItemClick("exit");
    advance(0.8f);
    tap(stage.scene()->find("btn_sure"));
    hear(42, "[7001,1]");
    advance(3);
    EXPECT_EQ(messages(), Lines());
}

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
    EXPECT_EQ(news(), Lines{"3 {}"});
    hearRoom();
    hear(11, "[7001,1]");
    advance(1);
    EXPECT_FALSE(canRoll());
    EXPECT_EQ(news(), Lines());
}

TEST_F(LudoStrangerTest, ARollWithoutAnAnswerIsNotTheEnd)
{
    open();
    hearRoom();
    hear(11, "[7001,1]");
    tap(match().find("head_1")->find("btn_shaizi_bg"));
    advance(9);
    EXPECT_EQ(news(), (Lines{"3 {}", kLogin})) << "how do things stand?";
    hearRoom();
    hear(11, "[7001,1]");
    EXPECT_TRUE(canRoll());
}

TEST_F(LudoStrangerTest, AfterASixThatMovesNothingTheNextTurnMayBeThePlayersAgain)
{
    open();
    hearRoom("[-1,-1,-1,-1]");
    hear(11, "[7001,1]");
    roll("6,[],1,7001,0,0,0");
    advance(3);
    EXPECT_EQ(news(), Lines{"30 [7001]"});
    hear(11, "[7001,1]");
    EXPECT_TRUE(canRoll());
    EXPECT_TRUE(room->getMyInfo()->hand.empty());
    EXPECT_TRUE(room->isRollDue());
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
    // A single piece leaves no choice, unless several values can move it.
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
    app->userData->setDiamonds(100);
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
    tap(match().find("refresh_cont")->find("btn_refresh"));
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
        EXPECT_EQ(news(), Lines{"7 {}"});
        EXPECT_FALSE(canTouch(0));
        hear(8, answer);
        EXPECT_TRUE(canTouch(0));
    }
    EXPECT_TRUE(match().search([](const Node& node) { return dynamic_cast<const PopUpLudoAlert*>(&node); }));
}

TEST_F(LudoStrangerTest, ADoubleClickOnUndoTakesOneRollBackAndOpensNothing)
{
    app->userData->setDiamonds(100);
    open();
    hearRoom();
    for (const char* answer : {"[0,1,98]", "[0,2,92]"}) {
        hear(11, "[7003,1]");
        hear(11, "[7001,1]");
        roll("3,[0,1],1,7001,0,0,0");
        for (int click = 0; click < 2; ++click) {
            tap(match().find("refresh_cont")->find("btn_refresh"));
            advance(0.2f);
        }
        EXPECT_EQ(news(), Lines{"7 {}"});
        advance(1);
        tap(match().find("refresh_cont")->find("btn_refresh"));
        EXPECT_FALSE(match().find("pop_up_refresh")->visible()) << "however long the answer takes";
        hear(8, answer);
    }
    roll("4,[0,1],1,7001,1,0,0");
    tap(match().find("refresh_cont")->find("btn_refresh"));
    EXPECT_TRUE(match().find("pop_up_refresh")->visible()) << "the player wants to read about it";
}

TEST_F(LudoStrangerTest, AnUndoTakesBackThatTheSixesAreLost)
{
    open();
    hearRoom("[5,20,-1,-1]", "[6,6]");
    hear(11, "[7001,1]");
    const auto saysLost = [] {
        return match().search([](const Node& node) {
            const auto* label = dynamic_cast<const Label*>(&node);
            return label && label->text() == LudoConfigHelp::getTip("THREE_SIXES");
        });
    };
    roll("6,[],1,7001,0,1,0");
    EXPECT_TRUE(saysLost());
    hear(4, "[0,7001,3,[0,1],1,7001,1,0,0]");
    EXPECT_FALSE(saysLost());
}

TEST_F(LudoStrangerTest, NobodyIsToldToTakeBackASixOrWhatTheyCannotPay)
{
    open();
    GuideController::begin<LudoGuide>();
    app->userData->refuseGuide();
    hearRoom();
    advance(5); // until the prizes have been shown
    for (const auto& [value, gems] : {std::pair(6, 2), {6, 2}, {3, 1}, {3, 2}}) {
        app->userData->setDiamonds(gems);
        hear(11, "[7003,1]");
        hear(11, "[7001,1]");
        roll(std::to_string(value) + ",[0,1],1,7001,0,0,0");
        EXPECT_EQ(GuideController::current()->currentStage == UndoHint, value == 3 && gems == 2);
    }
}

TEST_F(LudoStrangerTest, FewerUndosThanNoneAreNone)
{
    open();
    hearRoom();
    hear(8, "[0,-1,100]");
    EXPECT_EQ(match().find("refresh_cont")->find<Label>("ttf_price")->text(), "2");
}

TEST_F(LudoStrangerTest, AnUndoTakesNoMoreThanTheServerSays)
{
    app->userData->setDiamonds(100);
    open();
    hearRoom();
    hear(8, "[0]");
    EXPECT_EQ(app->userData->getDiamonds(), 100);
    EXPECT_EQ(match().find("refresh_cont")->find<Label>("ttf_price")->text(), "6") << "the second one";
}

TEST_F(LudoStrangerTest, WhoComesBackAfterARollSaysAgainThatThereIsNoChoice)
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
    EXPECT_EQ(news(), Lines()) << "the player may have a choice";
    hearRoom("[5,20,-1,-1]", "[3]");
    EXPECT_TRUE(canTouch(0) && canTouch(1));
    EXPECT_TRUE(match().seatAt(3)->isAutoPlay());
    EXPECT_EQ(room->getPlayerInfo(7003)->pieceSteps[0], -1) << "the room has it from after that move";
}

TEST_F(LudoStrangerTest, WhoMovesBeforeTheTurnIsAnnouncedMovesOnce)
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
    room->setReconnection(false); // as when the player sends a gift after the login
    hearRoom("[5,20,-1,-1]", "[3]");
    hear(11, "[7001,0]");
    EXPECT_FALSE(canRoll());
    EXPECT_TRUE(canTouch(0));
}

TEST_F(LudoStrangerTest, AfterAutoPlayThePlayerCanGoOn)
{
    open();
    hearRoom();
    for (const char* end : {"14 [7001,0]", "13 [0]"}) {
        hear(11, "[7003,1]");
        hear(11, "[7001,1]");
        tap(match().find("head_1")->find("btn_shaizi_bg"));
        EXPECT_EQ(news(), Lines{"3 {}"});
        hear(14, "[7001,1]"); // the server plays for the player, whose roll has come too late
        EXPECT_FALSE(canRoll());
        hear(atoi(end), end + 3);
        EXPECT_TRUE(canRoll()) << end;
        advance(1);
    }
}

TEST_F(LudoStrangerTest, NobodyWaitsForWhoCannotMoveWhatTheServerHasRolled)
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

TEST_F(LudoStrangerTest, WhoMovesToAnotherSeatLeavesTheOldOne)
{
    open(PrivateRoom);
    const auto hearSeats = [this](int mine, int other) {
        hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\"," + std::to_string(mine) +
                    ",1,\"\",[],[-1,-1,-1,-1],[],0,[],1,0,0,0,42],[7003,\"c\"," + std::to_string(other) +
                    ",1,\"\",[],[-1,-1,-1,-1],[],0,[],1,0,0,0,44]]]");
    };
    hearSeats(2, 3);
    EXPECT_TRUE(match().seatAt(2)->playerModel);
    hearSeats(1, 3);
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

/// A turn's time runs from the server's announcement, not from when the client has shown the dice of the turn before.
TEST_F(LudoStrangerTest, TheRingOfATurnHasTheTimeThatIsLeft)
{
    const auto ringAfter = [this](int rolls) {
        takeRoom();
        open();
        hearRoom();
        for (int roll = 0; roll < rolls; ++roll)
            hear(4, "[0,7003,3,[],1,7003,0,0,0]");
        hear(11, "[7001,1]");
        advance(6);
        float shown = 0;
        match().search([&](const Node& node) {
            if (const auto* ring = dynamic_cast<const TurnRing*>(&node))
                shown += ring->percent();
            return false;
        });
        return shown;
    };
    const float atOnce = ringAfter(0);
    EXPECT_TRUE(atOnce > 1 && atOnce < 99) << atOnce;
    EXPECT_NEAR(ringAfter(5), atOnce, 3);
}

TEST_F(LudoStrangerTest, AChatCostsNoTurnAndTheTurnCostsNoLine)
{
    open();
    hearRoom();
    advance(6); // until the prizes have closed, which open by themselves
    tap(match().find("btn_chat"));
    tap(match().find("edix_bg"));
    type("good");
    hear(11, "[7001,1]");
    advance(10);
    EXPECT_TRUE(match().find("edix_bg")) << "there is time";
    advance(2);
    EXPECT_FALSE(match().find("edix_bg")) << "it hides the die";
    tap(match().find("btn_chat"));
    EXPECT_EQ(match().find<TextField>("edix_bg")->text(), "good");

    hear(11, "[7003,1]");
    tap(match().find("btn_emoji"));
    ASSERT_TRUE(match().find("Image_1"));
    hear(11, "[7001,1]");
    advance(4);
    EXPECT_TRUE(match().find("Image_1")) << "there is time to choose a face";
    advance(2);
    EXPECT_FALSE(match().find("Image_1")) << "it hides the die";
}

TEST_F(LudoStrangerTest, ATapOnWinClosesThePrizesThatHaveOpenedByThemselves)
{
    const auto prizes = [] {
        return match().search([](const Node& node) { return dynamic_cast<const LudoGameWinRank*>(&node); }) != nullptr;
    };
    open();
    hearRoom();
    ASSERT_TRUE(wait(prizes));
    for (const bool isOpen : {false, true}) {
        advance(0.5f);
        tap(match().find("btn_win"));
        EXPECT_EQ(prizes(), isOpen);
    }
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

TEST_F(LudoStrangerTest, WhoGivesUpCanReadTheResult)
{
    open();
    hearRoom();
    match().onMenuItemClick("exit");
    advance(0.5f);
    tap(match().find("btn_sure"));
    advance(2);
    hear(12, "[0,[[7003,\"c\",1,1000],[7001,\"me\",2,0]]]");
    advance(4);
    EXPECT_TRUE(stage.scene()->search([](const Node& node) { return dynamic_cast<const LudoResultLayer*>(&node); }));
}

TEST_F(LudoStrangerTest, NobodyStaysAtATableThatHasRefusedThem)
{
    open();
    hearRoom();
    hear(1, "[7]");
    EXPECT_TRUE(wait([] { return AppBase::getRunningScene()->sceneName == "ludo/views/LudoHallScene"; }));
}

TEST_F(LudoStrangerTest, WhetherToLeaveIsAskedNoLongerThanItMatters)
{
    const auto isAsked = [this] {
        advance(0.5f);
        return match().find("btn_sure") != nullptr;
    };
    const auto saysWhatItCosts = [] {
        const std::string text = match().find<Label>("ttf_content")->text();
        return text.find(LudoConfigHelp::getTip("LOSE_ENTRY_FEE")) != std::string::npos;
    };
    for (const RoomKind kind : {FourPlayers, PrivateRoom}) {
        takeRoom();
        open(kind);
        hear(2, "[5,100," + std::to_string(kind) +
                    ",1,500,0,2,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42],"
                    "[7002,\"b\",2,1,\"\",[],[],[],0,[],1,0,0,0,43]]]");
        match().onMenuItemClick("exit");
        ASSERT_TRUE(isAsked());
        EXPECT_FALSE(saysWhatItCosts()) << "nothing has been paid";
        kind == PrivateRoom ? hear(20, "[0,2]") : hear(11, "[7002,1]");
        EXPECT_FALSE(isAsked()) << "the match has begun, and the player stays";
    }
    match().onMenuItemClick("exit");
    ASSERT_TRUE(isAsked()) << "whether the player gives up";
    EXPECT_TRUE(saysWhatItCosts());
    hear(12, "[0,[[7002,\"b\",1,1000],[7001,\"me\",2,0]]]");
    EXPECT_FALSE(isAsked()) << "it is over";
}

// ---- Whatever the server sends, and whenever, the player can go on

struct Moment {
    const char* name;
    RoomKind kind;
    Lines way;           // what follows the first room message: messages from the server, and taps
    const char* hand;    // the dice that the player holds after `way`
    Lines back;          // what the server sends after a new login and the room message
    const char* control; // what the player touches
    Lines asked;         // what the client sends after this touch, or the scene that it opens
    Lines answer = {};   // the answer that the server still owes the player
};

const Moment kMoments[] = {
    {"the player may start", PrivateRoom, {}, "[]", {}, "btn_start", {"17 {}"}},
    {"the player's turn", FourPlayers, {"11 [7001,1]"}, "[]", {"11 [7001,1]"}, "btn_shaizi_bg", {"3 {}"}},
    {"the player's turn at a private table",
     PrivateRoom,
     {"11 [7001,1]"},
     "[]",
     {"11 [7001,1]"},
     "btn_shaizi_bg",
     {"3 {}"}},
    {"the player's turn, for the partner",
     TeamUp,
     {"18 [[7001,1,1]]", "11 [7001,1]"},
     "[]",
     {"18 [[7001,1,1]]", "11 [7001,1]"},
     "btn_shaizi_bg",
     {"3 {}"}},
    {"the player's turn goes on right after coming home in a team",
     TeamUp,
     {"11 [7001,1]", "6 [0,[[7001,[0],57,{},[],1,0,0,0]],[],7001]", "11 [7001,1]"},
     "[]",
     {"11 [7001,1]"},
     "btn_shaizi_bg",
     {"3 {}"}},
    {"the player has rolled",
     FourPlayers,
     {"11 [7001,1]", "4 [0,7001,3,[0,1],1,7001,0,0,0]"},
     "[3]",
     {"11 [7001,0]"},
     "piece",
     {"5 [7001,[0],3]"}},
    {"the player chooses by what to move",
     FourPlayers,
     {"11 [7001,1]", "4 [0,7001,6,[],1,7001,0,0,1]", "4 [0,7001,3,[0],1,7001,0,0,0]"},
     "[6,3]",
     {"11 [7001,0]", "10 [7001,[0]]"},
     "item",
     {"5 [7001,[0],6]"}},
    {"the player has rolled a six",
     FourPlayers,
     {"11 [7001,1]", "4 [0,7001,6,[0,1],1,7001,0,0,1]"},
     "[6]",
     {"11 [7001,1]"},
     "btn_shaizi_bg",
     {"3 {}"}},
    {"the player wants another roll, and is refused",
     FourPlayers,
     {"11 [7001,1]", "4 [0,7001,3,[0,1],1,7001,0,0,0]", "btn_refresh"},
     "[3]",
     {"11 [7001,0]"},
     "piece",
     {"5 [7001,[0],3]"},
     {"8 [2,0,100]"}},
    {"the result",
     FourPlayers,
     {"11 [7001,1]", "12 [1,0,[[7001,\"me\",1,100,0,0,10,5]]]"},
     "[]",
     {},
     "btn_lobby",
     {"ludo/views/LudoHallScene"}},
    {"somebody else's turn", FourPlayers, {"11 [7003,1]"}, "[]", {"11 [7003,1]"}, "btn_shaizi_bg", {}},
};

class LudoMomentTest : public LudoStrangerTest, public testing::WithParamInterface<Moment> {
protected:
    void say(const Lines& lines)
    {
        for (const std::string& line : lines) {
            if (const size_t space = line.find(' '); space == std::string::npos)
                tap(match().find(line));
            else
                hear(std::stoi(line), line.substr(space + 1));
            advance(1);
        }
    }
    /// Returns the rows of a room message: the player's, unless `isMe` is false, and those of two others.
    std::string rows(const std::string& hand, bool isMe = true, const std::string& steps = "[5,20,-1,-1]") const
    {
        const auto row = [&steps](int id, const std::string& dice) {
            const std::string seat = std::to_string(id - 7000);
            return "[" + std::to_string(id) + ",\"p\"," + seat + ",1,\"\"," + dice + "," + steps + ",[],0,[],1,0,0,0," +
                   seat + "]";
        };
        return "[" + (isMe ? row(7001, hand) + "," : "") + row(7002, "[]") + "," + row(7003, "[]") + "]";
    }
    std::string told(const std::string& players, int state, int operatorId = 0) const
    {
        const std::string kind = std::to_string(GetParam().kind);
        return "2 [5,100," + kind + ",1,500," + std::to_string(state) + ",4,[2,6]," +
               (GetParam().kind == TeamUp ? "1," : "0,") + std::to_string(operatorId) + "," + players + "]";
    }
    std::string now(bool isMe = true) const
    {
        const bool hasBegun = !GetParam().way.empty();
        const bool isOther = GetParam().asked.empty();
        return told(rows(GetParam().hand, isMe), hasBegun, !hasBegun ? 0 : isOther ? 7003 : 7001);
    }
    void logInAgain(const Lines& room)
    {
        this->room->resync();
        say(room);
        say(GetParam().back);
    }
    void begin()
    {
        room = std::make_shared<GameUser>(7001, 42, "session", std::make_shared<SilentLine>(asked));
        room->room_id = 100;
        app->gameUser = room;
        app->userData->setDiamonds(100);
        open(GetParam().kind);
        say({told(rows("[]"), 0)});
        say(GetParam().way);
    }
    Lines touch()
    {
        const std::string control = GetParam().control;
        const Node* piece = match().seatAt(1)->pieces.find(0);
        if (control == "piece" || !match().find(control))
            tap(piece->toScreen({}));
        if (const Node* node = match().find(control))
            tap(node);
        const std::string scene = AppBase::getRunningScene()->sceneName;
        return scene.find("Hall") == std::string::npos ? news() : Lines{scene};
    }
};

TEST_P(LudoMomentTest, ThePlayerCanGoOn)
{
    const std::pair<const char*, std::function<void()>> messages[] = {
        {"nothing", [] {}},
        {"the room again", [this] { say({now()}); }},
        {"the room, empty", [this] { say({"2 []"}); }},
        {"the room without the player", [this] { say({now(false)}); }},
        {"the room, late", [this] { say({told(rows("[]", true, "[-1,-1,-1,-1]"), 0)}); }},
        {"the room, late, and whose turn it was", [this] { say({told(rows("[]"), 0, 7002)}); }},
        {"a refused start", [this] { say({"20 [1]"}); }},
        {"somebody leaves", [this] { say({"42 [7002,0]"}); }},
        {"somebody's move, told after the turn", [this] { say({"6 [0,[[7003,[0],6,{},[],0,0,0,1]],[],7003]"}); }},
        {"somebody's roll, told after the turn",
         [this] {
             if (room->room_state)
                 say({"4 [0,7002,3,[],1,7002,0,0,0]"});
         }},
        {"the end of an auto-play",
         [this] {
             say({"14 [7001,1]", "14 [7001,0]"});
         }},
        {"after a login, the room", [this] { logInAgain({now()}); }},
        {"after a login, the room, empty", [this] { logInAgain({"2 []"}); }},
        {"after a login, the room without the player", [this] { logInAgain({now(false)}); }},
        {"after a login, the room twice",
         [this] {
             logInAgain({now(false), now()});
         }},
        {"after a login that ended an auto-play",
         [this] {
             say({"14 [7001,1]"});
             logInAgain({now()});
         }},
        {"no answer to the player's request",
         [this] {
             if (!room->isOver())
                 touch();
             advance(9);
             say({now()});
             say(GetParam().back);
         }},
        {"a refused roll",
         [this] {
             hear(4, "[1,7001,0,[],1,7001,0,0,0]");
             say({now()});
             say(GetParam().back);
         }},
    };
    for (const auto& [name, come] : messages) {
        begin();
        come();
        say(GetParam().answer);
        news();
        EXPECT_EQ(touch(), GetParam().asked) << name;
    }
}

INSTANTIATE_TEST_SUITE_P(Moments, LudoMomentTest, testing::ValuesIn(kMoments));

/// The server may tell the ranks a moment before the result.
TEST_F(LudoStrangerTest, APlaceIsCelebratedOnlyWhileOthersPlayOn)
{
    const auto readsPlace = [this](const char* ranks) {
        takeRoom();
        open();
        hear(2, "[5,100,3,1,500,1,4,[2],0,7002,[[7001,\"me\",1,1,\"\",[],[57,57,57,57]],[7002,\"b\",2,1],"
                "[7003,\"c\",3,1]]]");
        hear(11, "[7002,1]");
        hear(18, ranks);
        return match().find("head_1")->find("title")->find("text") != nullptr;
    };
    EXPECT_TRUE(readsPlace("[[7001,1,1]]"));
    EXPECT_FALSE(readsPlace("[[7002,1,1],[7001,2,1]]")) << "only one is left";
    EXPECT_FALSE(readsPlace("[[7002,1,1],[7003,2,1],[7001,3,1]]")) << "the player has lost";
}

// ---- Mostly teams and private tables

TEST_F(LudoStrangerTest, OnlyForAPrivateTableTheServerHearsOfTeams)
{
    app->userData->setGold(1000);
    size_t request = 0;
    answer({{{"code", 500}}});
    for (RoomKind kind : {TwoPlayers, FourPlayers, PrivateRoom}) {
        auto* setup = scene->add<LudoCreateLayer>(UserData::HallRow{GAME_LUDO_ID, kind, 0, 0, json::array({100})});
        advance(1);
        tap(setup->find("btn_play"));
        EXPECT_EQ(hasField(sent(request++)["requestData"], "team"), kind == PrivateRoom) << kind;
        setup->remove();
        advance(1);
        AlertView::clear();
    }
}

TEST_F(LudoStrangerTest, WhetherOneMayPlayForNothingTheServerDecides)
{
    answer({{{"code", 500}}});
    auto* setup = scene->add<LudoCreateLayer>(UserData::HallRow{GAME_LUDO_ID, TwoPlayers, 0, 0, json::array({0})});
    advance(1);
    tap(setup->find("btn_play"));
    EXPECT_EQ(sent(0)["requestData"]["ante"], 0);
}

TEST_F(LudoStrangerTest, WhoHasFinishedStillRollsForThePartner)
{
    open(TeamUp);
    hearRoom("[57,57,57,57]", "[]", TeamUp);
    const auto leave = [this] {
        match().onMenuItemClick("exit");
        advance(0.5f);
        return news();
    };
    hear(18, "[[7001,1]]");
    EXPECT_EQ(leave(), Lines()) << "both partners would lose";
    tap(match().find("btn_cancel"));
    hear(18, "[[7003,2]]");
    EXPECT_EQ(leave(), Lines{"41 {}"});
}

TEST_F(LudoStrangerTest, ATeamHasTheSameLetterEverywhere)
{
    open(TeamUp);
    hear(2, R"([5,100,2,1,500,1,4,[2,6],0,7001,[[7001,"me",2,1,"",[],[],[],0,[],1,0,0,0,42],
                [7003,"c",4,1,"",[],[],[],0,[],1,0,0,0,44]]])");
    const auto letterAt = [](const char* head) { return match().find(head)->find("team")->find<Label>("ttf")->text(); };
    EXPECT_EQ(letterAt("head_1") + letterAt("head_3"), "BB");
    tap(match().find("btn_info"));
    EXPECT_EQ(match().find<Label>("ttf_2")->text(), "Team B") << "the player's own team comes first";
}

TEST_F(LudoStrangerTest, WhoComesBackReadsWhoHasSaidWhat)
{
    StandInHost host(StandInHost::Android);
    room->setReconnection(true);
    open();
    hearRoom();
    const auto message = [](int sender, const char* text) {
        return json{{"contentType", 1}, {"from", sender}, {"content", text}};
    };
    room->setReciveMessage(message(44, "and+now%3F"));
    tap(match().find("btn_chat"));
    const Node& list = *match().find("edix_bg")->parent()->find("list");
    EXPECT_EQ(list.childCount(), 1u);
    host.answer({message(44, "and+now%3F").dump(), message(42, "wait").dump(), message(44, "hello").dump()});
    std::string chat;
    for (const ChatMessage& each : room->chatList)
        chat += std::to_string(each.playerId) + " " + each.message + "; ";
    EXPECT_EQ(chat, "7003 hello; 7001 wait; 7003 and now?; ");
    EXPECT_EQ(list.childCount(), 3u);
}

TEST_F(LudoStrangerTest, ARefusedStartCanBeAskedForAgain)
{
    open(PrivateRoom);
    const auto hearPlayers = [this](const std::string& more) {
        hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42],"
                "[7002,\"b\",2,1,\"\",[],[],[],0,[],1,0,0,0,43]" +
                    more + "]]");
    };
    const auto start = [this] {
        tap(match().find("btn_start"));
        return news();
    };
    hearPlayers("");
    EXPECT_EQ(start(), Lines{"17 {}"});
    hearPlayers(",[7003,\"c\",3,1,\"\",[],[],[],0,[],1,0,0,0,44]");
    EXPECT_EQ(start(), Lines()) << "the answer is still due";
    hear(20, "[1]");
    EXPECT_EQ(start(), Lines{"17 {}"});
    advance(9);
    EXPECT_EQ(news(), Lines{kLogin}) << "there was no answer";
    hearPlayers("");
    EXPECT_EQ(start(), Lines{"17 {}"});
    hear(11, "[7001,1]");
    EXPECT_TRUE(canRoll()) << "though nobody has said that it begins";
    EXPECT_FALSE(match().find("btn_start"));
}

TEST_F(LudoStrangerTest, AMatchOfWhichTheRoomTellsFirstCanBePlayed)
{
    open(PrivateRoom);
    for (const std::string state : {"0", "1"}) {
        hear(2, "[5,100,4,1,500," + state +
                    ",2,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42],"
                    "[7002,\"b\",2,1,\"\",[],[],[],0,[],1,0,0,0,43]]]");
        if (const Node* start = match().find("btn_start"))
            tap(start);
    }
    EXPECT_EQ(news(), Lines{"17 {}"});
    hear(11, "[7001,1]");
    EXPECT_TRUE(canRoll());
}

TEST_F(LudoStrangerTest, AFarewellWithoutAnswerIsSentAgain)
{
    open(PrivateRoom);
    hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42]]]");
    match().onMenuItemClick("exit");
    advance(0.5f);
    tap(match().find("btn_sure"));
    EXPECT_EQ(news(), Lines{"41 {}"});
    advance(4);
    EXPECT_EQ(AppBase::getRunningScene()->sceneName, "ludo/views/LudoHallScene");
    EXPECT_EQ(news(), Lines{kLogin}) << "over a new connection";
    hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42]]]");
    EXPECT_EQ(news(), Lines{"41 {}"});
}

TEST_F(LudoStrangerTest, NobodyStartsWithAGuestWhoHasLeftWhileTheLineWasLost)
{
    open(PrivateRoom);
    const auto hearGuest = [this](const std::string& guest) {
        hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42]" + guest + "]]");
        tap(match().find("btn_start"));
    };
    hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\",1,1,\"\",[],[],[],0,[],1,0,0,0,42],"
            "[7002,\"b\",2,1,\"\",[],[],[],0,[],1,0,0,0,43]]]");
    room->resync();
    news();
    hearGuest("");
    EXPECT_EQ(news(), Lines());
    EXPECT_FALSE(match().seatAt(2)->playerModel) << "the seat can be offered to others";
    hearGuest(",[7003,\"c\",3,1,\"\",[],[],[],0,[],1,0,0,0,44]");
    EXPECT_EQ(news(), Lines{"17 {}"});
}

TEST_F(LudoStrangerTest, WhenTheOwnerHasLeftTheOthersReadWhoStarts)
{
    const auto hearPlayers = [this](const std::string& host, int ownSeat) {
        hear(2, "[5,100,4,1,500,0,4,[2],0,0,[" + host + "[7001,\"me\"," + std::to_string(ownSeat) +
                    ",1,\"\",[],[],[],0,[],1,0,0,0,42],[7003,\"c\",3,1,\"\",[],[],[],0,[],1,0,0,0,44]]]");
    };
    const auto isSaid = [this](const char* key) {
        return match().find<Label>("text_msg")->text().find(LudoConfigHelp::getTip(key)) == 0;
    };
    open(PrivateRoom);
    hearPlayers("", 2);
    EXPECT_TRUE(isSaid("WAITING_FOR_RED")) << "the owner may be named last";
    hearPlayers("[7002,\"b\",1,1,\"\",[],[],[],0,[],1,0,0,0,43],", 2);
    EXPECT_TRUE(isSaid("WAITING_FOR_RED"));
    hear(42, "[7002,0]");
    EXPECT_TRUE(isSaid("HOST_HAS_LEFT"));
    hearPlayers("", 1);
    EXPECT_TRUE(isSaid("START_GAME_LEAST_MSG"));
    EXPECT_NE(match().find<Label>("text_msg")->text().find(entryFee(500)), std::string::npos);
    news();
    tap(match().find("btn_start"));
    EXPECT_EQ(news(), Lines{"17 {}"});
}

TEST_F(LudoStrangerTest, AtAPrivateTableNoTwoSeatsLookAlike)
{
    open(PrivateRoom);
    hear(2, "[5,100,4,1,500,0,4,[2],0,0,[[7001,\"me\",2,1,\"\",[],[],[],0,[],1,0,0,0,42]]]");
    std::set<FramePtr> yards;
    for (int seat = 1; seat <= 4; ++seat)
        yards.insert(match().find<Sprite>("golden_zhen_" + std::to_string(seat))->frame());
    EXPECT_EQ(yards.size(), 4u);
}

} // namespace

} // namespace ludo
