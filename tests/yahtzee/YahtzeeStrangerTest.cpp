#include "app/GameIds.h"
#include "app/host/DesktopHost.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "app/product/yahtzee/views/YahtzeeGameScene.h"
#include "app/product/yahtzee/views/match/Board.h"
#include "app/product/yahtzee/views/result/Outcome.h"
#include "app/product/yahtzee/views/result/ResultLayer.h"
#include "app/utils/views/lobby/PrizeBox.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/match/TurnRing.h"
#include "support/StrangerTest.h"

#include <set>

namespace yahtzee {

namespace {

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

    const std::string kPlayers = R"([[7001,42,"me",1,1,0,[-1,-1,-1,-1,-1],[],0,0,0,[],[],0,2001],[5001,0,"b",1,2,0]])";
};

TEST_F(YahtzeeStrangerTest, ARollWithoutAnAnswerIsNotTheEnd)
{
    hear(11, "7001");
    ASSERT_TRUE(canRoll());
    board().onRoll();
    board().refresh();
    hear(11, "7001");
    EXPECT_FALSE(canRoll()) << "it is on its way";
    advance(9);
    EXPECT_EQ(asked, (Lines{"3 {}", kLogin})) << "how do things stand?";
    for (const auto& [command, data] :
         {std::pair(2, "[5,100,10,0,200,1,0,0,7001,[]]"), std::pair(30, "[]"), std::pair(11, "7001")})
        hear(command, data);
    EXPECT_TRUE(canRoll()) << "also when the room is told without its players";
}

/// The server may send the player's departure together with the result.
TEST_F(YahtzeeStrangerTest, TheResultStaysOnceThePlayerHasLeft)
{
    for (const char* batch : {"[[10,[7001,[],[]]],[42,7001]]", "[[42,7001],[10,[7001,[],[]]]]"}) {
        takeRoom();
        room->setRoomType(FriendsHall);
        hear(2, "[5,100,12,0,200,1,0,0,7001," + kPlayers + "]");
        app->enterScene("yahtzee/views/YahtzeeGameScene", {});
        advance(0);
        hear(55, batch);
        advance(6);
        EXPECT_TRUE(AppBase::getRunningScene()->search([](const Node& node) {
            return dynamic_cast<const ResultLayer*>(&node);
        })) << batch;
    }
}

TEST_F(YahtzeeStrangerTest, WhoHasLeftDoesNotLogInAgainWhenTheLineEnds)
{
    hear(42, "[7001]");
    room->line->reconnect();
    EXPECT_EQ(asked, Lines());
    advance(6);
    EXPECT_FALSE(AppBase::getRunningScene()->isMatch());
}

/// The player has cancelled the search just as the match began. The server sends nothing more after its answer, so the
/// client must leave the board by itself.
TEST_F(YahtzeeStrangerTest, WhoseSearchHasEndedIsNotLeftAtTheBoard)
{
    hear(11, "7001");
    hear(44, "1");
    advance(1);
    EXPECT_FALSE(AppBase::getRunningScene()->isMatch());
}

/// The player has rolled too late, and the server does not answer.
TEST_F(YahtzeeStrangerTest, WhatWasAskedEndsWithItsTurnAlsoWhenTheRoomTellsTheNextOne)
{
    hear(11, "7001");
    board().onRoll();
    for (const std::string player : {"5001", "7001"}) {
        hear(2, "[5,100,10,0,200,1,0,0," + player + ",[]]");
        hear(11, player);
    }
    EXPECT_TRUE(canRoll());
}

TEST_F(YahtzeeStrangerTest, WhoHasScoredScoresNoOtherDice)
{
    hear(11, "7001");
    hear(4, "[0,[1,2,3,4,6],1,0,0]");
    advance(3);
    board().onScore(Chance);
    hear(4, "[0,[1,2,3,4,5],2,0,0]"); // the time was up, and the server has begun to play for the player
    advance(3);
    board().onScore(Ones);
    EXPECT_EQ(asked, Lines{"7 [13]"});
}

TEST_F(YahtzeeStrangerTest, ItsFiguresStayWithinTheGame)
{
    hear(11, "7001");
    for (const char* rolls : {"-1", "4", "-2147483648", "99999999999"}) {
        hear(4, std::string("[0,[1,2,3,4,5],") + rolls + ",0,0,0,0]");
        advance(2);
    }
    EXPECT_TRUE(AppBase::getRunningScene());
}

TEST_F(YahtzeeStrangerTest, AHoldWithoutAnAnswerIsAsTheServerHasIt)
{
    hear(11, "7001");
    hear(4, "[0,[1,2,3,4,6],1,0,0]");
    advance(3);
    board().onHold(1);
    advance(9);
    EXPECT_EQ(asked, (Lines{"5 [1]", kLogin}));
    hear(2, R"([5,100,10,0,200,1,0,0,7001,[[7001,42,"me",1,1,0,[1,2,3,4,6],[],1]]])");
    EXPECT_EQ(room->getMyInfo()->held, std::vector<int>());
}

TEST_F(YahtzeeStrangerTest, HoweverTheRoomIsToldTheTurnCanBePlayed)
{
    const std::string me = R"([7001,42,"me",1,1])", other = R"([5001,0,"b",1,2])", both = me + "," + other;
    const auto tell = [](int state, int turn, const std::string& players) {
        return std::pair(2, "[5,100,10,0,200," + std::to_string(state) + ",0,0," + std::to_string(turn) + ",[" +
                                players + "]]");
    };
    const std::pair<int, std::string> turn{11, "7001"}, back{30, "[]"};
    using Messages = std::vector<std::pair<int, std::string>>;
    const std::pair<const char*, Messages> cases[] = {
        {"alone", {tell(1, 0, me), turn}},
        {"one by one", {tell(0, 0, me), tell(0, 0, other), turn}},
        {"the other one late", {tell(0, 0, me), turn, tell(1, 7001, other)}},
        {"again", {tell(0, 0, both), tell(0, 0, both), turn, tell(1, 7001, both)}},
        {"late, as before the match", {tell(0, 0, both), turn, tell(0, 0, both)}},
        {"as before the match", {tell(1, 7001, both), turn, tell(0, 7001, both), turn}},
        {"after a return", {tell(0, 7001, both), back}},
    };
    for (const auto& [name, messages] : cases) {
        takeRoom();
        hear(messages[0].first, messages[0].second);
        app->enterScene("yahtzee/views/YahtzeeGameScene", {});
        advance(0);
        for (size_t i = 1; i < messages.size(); ++i)
            hear(messages[i].first, messages[i].second);
        advance(3);
        EXPECT_TRUE(canRoll()) << name;
    }
}

/// The server plays for the player, and the line breaks. When the line is open again, the opponent has finished a turn.
TEST_F(YahtzeeStrangerTest, AfterALostLineARowMayEndBeforeItsZeros)
{
    const std::string rows[] = {R"([7001,42,"me",1,1,0,[-1,-1,-1,-1,-1],[],0])",
                                R"([7001,42,"me",1,1,0,[-1,-1,-1,-1,-1],[],0,0,5001,[],[],16,2001])"};
    for (const std::string& row : rows) {
        hear(11, "7001");
        hear(14, "[7001,1]");
        hear(4, "[0,[1,2,3,4,6],1,0,0,1]");
        hear(8, "[0,13,16,16,0,0,0,[1,2,3,4,6],1]");
        advance(5);
        room->setReconnection(true);
        hear(2, "[5,100,10,0,200,1,0,0,7001,[" + row + "]]");
        hear(30, "[]");
        advance(1);
        EXPECT_TRUE(canRoll()) << row;
        EXPECT_FALSE(room->getMyInfo()->autoPlay) << row;
    }
}

TEST_F(YahtzeeStrangerTest, ARefusedHoldIsTakenBack)
{
    hear(11, "7001");
    hear(4, "[0,[1,2,3,4,6],1,0,0]");
    advance(3);
    for (int die : {1, 4})
        board().onHold(die);
    hear(6, "[0,[1],0]");
    hear(6, "[0,[1,4],1]");
    EXPECT_EQ(room->getMyInfo()->held, std::vector<int>{1});
}

/// While the dice roll, the server may send the room, the turn or the roll again, or a score.
TEST_F(YahtzeeStrangerTest, WhatComesWhileTheDiceRollHoldsNothingUp)
{
    const std::string rolled =
        R"([5,100,10,0,200,1,0,0,7001,[[7001,42,"me",1,1,0,[1,2,3,4,6],[],1,0,0,[],[],0,2001]]])";
    const std::string allHeld =
        R"([5,100,10,0,200,1,0,0,7001,[[7001,42,"me",1,1,0,[1,2,3,4,6],[0,1,2,3,4],1,0,0,[],[],0,2001]]])";
    const std::string roll = "[0,[1,2,3,4,6],1,0,0]";
    using Messages = std::vector<std::pair<int, std::string>>;
    for (const Messages& messages : {
             Messages{{4, roll}, {2, rolled}},
             Messages{{4, roll}, {11, "7001"}},
             Messages{{4, roll}, {4, roll}},
             Messages{{2, allHeld}, {4, roll}},
             Messages{{4, roll}, {12, "[0,5001,[1,3,3,0,0,0,[1,1,1,2,3]]]"}},
             Messages{{4, roll}, {8, "[0,13,16,16,0,0,0,[1,2,3,4,6]]"}, {11, "5001"}, {11, "7001"}},
         }) {
        hear(11, "5001");
        hear(11, "7001");
        for (const auto& [command, data] : messages)
            hear(command, data);
        advance(5);
        EXPECT_TRUE(canRoll()) << messages.back().first << " " << messages.back().second;
    }
}

TEST_F(YahtzeeStrangerTest, OnceTheServerHasScoredNothingMoreIsAsked)
{
    hear(11, "7001");
    hear(4, "[0,[1,2,3,4,6],1,0,0,1]");
    hear(8, "[0,13,16,16,0,0,0,[1,2,3,4,6],1]");
    advance(1); // the turn is over, but its dice still show
    board().onHold(1);
    board().onScore(Ones);
    board().onRoll();
    EXPECT_EQ(asked, Lines());
}

TEST_F(YahtzeeStrangerTest, AScoreCountsAlsoWhenItsDiceHaveBeenPutAway)
{
    hear(11, "7001");
    hear(4, "[0,[1,2,3,4,6],1,0,0]");
    hear(8, "[0,13,16,16,0,0,0,[-1,-1,-1,-1,-1]]");
    hear(12, "[0,5001,[1,0,0,0,0,0,[]]]"); // the opponent's time was up
    hear(12, "[0,5001]");
    advance(5);
    EXPECT_EQ(room->getMyInfo()->sheet.getScore(Chance), 16);
    EXPECT_EQ(room->getOpponent()->sheet.getScore(Ones), 0);
}

TEST_F(YahtzeeStrangerTest, AnotherLanguageTurnsTheOwnPetAndNamesTheOtherOne)
{
    room->getOpponent()->petId = 5002; // a pet whose name differs between the languages
    std::set<std::string> names;
    for (const char* language : {"ar", "en"}) {
        LANGUAGE = language;
        GameEvent::dispatchEvent(GameEvent::EVENT_CHANGE_LANGUAGE);
        const Node* pet = board().part("node_player1").find("pet_wt")->children().front();
        EXPECT_EQ(pet->scaleX() < 0, LANGUAGE == "ar") << "its tail would cover the points";
        names.insert(board().part("node_player2").find<Label>("text_name")->text());
    }
    EXPECT_EQ(names.size(), 2u);
}

TEST_F(YahtzeeStrangerTest, WhoTakesASeatSendsAwayWhoHadIt)
{
    const std::string room = R"([5,100,11,1,200,0,-1,7001,0,[[7001,42,"me",1,1],)";
    hear(2, room + R"([7003,43,"c",1,2]]])");
    hear(2, room + R"([7004,44,"d",1,2]]])");
    hear(42, "[7003]");
    advance(0.1f);
    tap(board().part("node_player2").find("pet_wt")); // must not use the record of the player who sat there before
    ASSERT_TRUE(this->room->getOpponent());
    EXPECT_EQ(this->room->getOpponent()->playerId, 7004);
    EXPECT_EQ(this->room->roomPlayers.size(), 2);
}

TEST_F(YahtzeeStrangerTest, WhoComesBackToAFriendsTableStillWaitsThere)
{
    takeRoom();
    hear(2, R"([5,100,11,1,200,0,-1,7001,7001,[[7001,42,"me",1,1]]])");
    app->enterScene("yahtzee/views/YahtzeeGameScene", {});
    advance(0);
    hear(30, "[]");
    EXPECT_TRUE(AppBase::getRunningScene()->find("btn_invite"));
    EXPECT_FALSE(canRoll());
}

TEST_F(YahtzeeStrangerTest, AMatchThatDoesNotStartCanBeStartedAgain)
{
    const std::string friends = R"([5,100,11,1,200,0,-1,7001,0,[[7001,42,"me",1,1],[7003,43,"c",1,2]]])";
    takeRoom();
    hear(2, friends);
    app->enterScene("yahtzee/views/YahtzeeGameScene", {});
    advance(0);
    for (int time = 1; time <= 2; ++time) {
        tap(AppBase::getRunningScene()->find("btn_start"));
        hear(2, friends);
        tap(AppBase::getRunningScene()->find("btn_start"));
        advance(9);
        EXPECT_EQ(std::exchange(asked, {}), (Lines{"26 {}", kLogin}));
        hear(2, friends);
    }
}

TEST_F(YahtzeeStrangerTest, OnlyTheOwnAutoPlayCanBeEnded)
{
    int ended = 0;
    board().onAutoPlayEnded = [&] { ++ended; };
    for (const char* id : {"5001", "7001"})
        hear(14, "[" + std::string(id) + ",1]");
    tap(board().part("node_player2").find("img_tuoguan"));
    EXPECT_EQ(ended, 0);
    tap(board().part("node_player1").find("img_tuoguan"));
    EXPECT_EQ(ended, 1);
}

TEST_F(YahtzeeStrangerTest, WhoRollsDuringAutoPlayTakesOver)
{
    hear(14, "[7001,1]");
    hear(11, "7001");
    board().onRoll();
    advance(1);
    EXPECT_EQ(asked, (Lines{"13 [0]", "3 {}"}));
}

TEST_F(YahtzeeStrangerTest, AMatchEndsOnce)
{
    hear(55, "[[10,[7001]],[10,[7001]]]");
    advance(5);
    int results = 0;
    for (const Node* child : AppBase::getRunningScene()->children())
        results += dynamic_cast<const ResultLayer*>(child) != nullptr;
    EXPECT_EQ(results, 1);
}

/// A turn's time runs from the server's announcement, not from when the client has shown the dice of the turn before.
TEST_F(YahtzeeStrangerTest, TheRingOfATurnHasTheTimeThatIsLeft)
{
    const auto ringAfter = [this](const char* before) {
        takeRoom();
        hear(2, "[5,100,12,0,200,1,0,0,7001," + kPlayers + "]");
        app->enterScene("yahtzee/views/YahtzeeGameScene", {});
        advance(1);
        if (before) {
            hear(11, "7001");
            hear(4, before);
        }
        hear(11, "5001");
        advance(5);
        float shown = 0;
        AppBase::getRunningScene()->search([&](const Node& node) {
            if (const auto* ring = dynamic_cast<const TurnRing*>(&node))
                shown += ring->percent();
            return false;
        });
        return shown;
    };
    const float atOnce = ringAfter(nullptr);
    EXPECT_TRUE(atOnce > 1 && atOnce < 99) << atOnce;
    EXPECT_NEAR(ringAfter("[0,[1,2,3,4,6],1,0,0]"), atOnce, 0.5f);
}

TEST_F(YahtzeeStrangerTest, APurchaseDuringAMatchCoversNoBoard)
{
    DesktopHost::answersAll = true;
    ViewBase& match = *AppBase::getRunningScene();
    const Node& store = *Store::open(match);
    advance(1);
    tap(store.find("btn_price"));
    DesktopHost::answersAll = false;
    EXPECT_FALSE(match.search([](const Node& node) { return dynamic_cast<const PrizeBox*>(&node); }));
    const std::string thanks = YahtzeeConfigHelp::getTip("PURCHASE_SUCCESS");
    ASSERT_FALSE(messages().empty());
    EXPECT_EQ(messages().back(), thanks);
}

/// To a player who gives up, some servers send nothing but the result.
TEST_F(YahtzeeStrangerTest, WhoGivesUpCanReadTheResult)
{
    hear(11, "7001");
    board().onBack();
    advance(0.5f);
    tap(stage.scene()->find("btn_sure"));
    EXPECT_EQ(asked, Lines{"41 {}"});
    advance(2);
    hear(10, "[5001]");
    advance(4);
    EXPECT_TRUE(stage.scene()->search([](const Node& node) { return dynamic_cast<const ResultLayer*>(&node); }));
}

TEST_F(YahtzeeStrangerTest, OnTallPhonesTheButtonsOfTheResultRiseFromBelowTheScreen)
{
    stage.setWindow({576, 1280});
    hear(11, "7001");
    hear(10, "[7001]");
    const auto button = [](const char* name) { return AppBase::getRunningScene()->find(name); };
    for (int frame = 0; frame < 300 && !button("sp_confirm"); ++frame)
        advance(1 / 30.0f);
    ASSERT_TRUE(button("sp_confirm"));
    for (const char* name : {"sp_share", "sp_confirm"})
        EXPECT_LE(button(name)->toScreen({0, button(name)->size().height}).y, 0) << name;
    EXPECT_TRUE(button("awards_bg")->visibleOnStage());
    advance(3);
    for (const char* name : {"sp_share", "sp_confirm"})
        EXPECT_GT(button(name)->toScreen({}).y, 0) << name;
}

TEST_F(YahtzeeStrangerTest, WithoutAWinnerThePointsTellWhoHasWon)
{
    hear(11, "7001");
    hear(4, "[0,[6,6,6,6,5],1,0,0]");
    hear(8, "[0,13,29,29,0,0,0,[6,6,6,6,5]]");
    advance(5);
    hear(10, "[]");
    advance(5);
    EXPECT_EQ(getOutcome(*room), Outcome::Win);
}

} // namespace

} // namespace yahtzee
