#include "app/GameIds.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/views/BalootGameScene.h"
#include "app/product/baloot/views/guide/BalootGuide.h"
#include "app/product/baloot/views/popup/AwayNotice.h"
#include "app/product/baloot/views/popup/BidQuestion.h"
#include "app/product/baloot/views/popup/DoubleQuestion.h"
#include "app/product/baloot/views/popup/ProjectQuestion.h"
#include "app/product/baloot/views/popup/SuitQuestion.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/race/FinalStandings.h"
#include "app/product/baloot/views/result/GameResultView.h"
#include "app/product/baloot/views/result/RoundResultView.h"
#include "app/utils/views/chat/ChatPanel.h"
#include "app/utils/views/gift/ChatGiftViewBase.h"
#include "app/utils/views/gift/GiftCell.h"
#include "app/utils/views/lobby/Store.h"
#include "app/utils/views/match/PrivateRoomTip.h"
#include "app/utils/views/match/RoomEntry.h"
#include "engine/ui/TextField.h"
#include "support/BalootFinger.h"
#include "support/StrangerTest.h"

namespace baloot {

namespace {

class BalootStrangerTest : public StrangerTest<GameUser> {
protected:
    BalootStrangerTest() : StrangerTest(GAME_BALOOT_ID, ",0")
    {
        app->enterScene("baloot/views/BalootGameScene", {});
        advance(0);
        hearRoom(Playing);
        hear(4, "[7002]");
        advance(2); // until the scene has played this message
    }

    static std::string roomOf(int phase, const std::string& cards = "3,[113,311,312]")
    {
        return "[5,100,20," + std::to_string(phase) + R"(,0,2000,0,0,[[42,7001,"me",1,1,900,0,0,1,0,"","",0,)" + cards +
               R"(],[43,7002,"b",1,1,900,0,0,2,0,"","",0,3]]])";
    }
    void hearRoom(int phase) { hear(2, roomOf(phase)); }
    void ask(const std::string& cards = "[7001,[3],[]]")
    {
        hear(11, "[7001,10]");
        hear(27, cards);
    }
    /// Lifts a card and plays it. Taps the card's left edge, since the next card covers the rest of it.
    void play(int number)
    {
        for (const Node* child : table().find("cards_cont1")->children())
            if (const auto* card = dynamic_cast<const CardNode*>(child); card && card->card() == number)
                for (int touch = 0; touch < 2; ++touch) {
                    tap(card->toScreen({15, card->size().height / 2}));
                    advance(0.3f);
                }
    }
    /// The cards that the player may play now.
    Cards lit() const
    {
        Cards cards;
        for (const Node* child : table().find("cards_cont1")->children())
            if (const auto* card = dynamic_cast<const CardNode*>(child); card && card->isLit())
                cards.push_back(card->card());
        return cards;
    }
    template <class Menu> const Node* menu() const { return BalootFinger::viewOf<Menu>(table()); }
    static BalootGameScene& table() { return dynamic_cast<BalootGameScene&>(*AppBase::getRunningScene()); }
};

TEST_F(BalootStrangerTest, ALongSentenceOfThePlayersOwnCanBeRead)
{
    ChatMessage message;
    message.playerId = 7001;
    message.type = ChatMessage::Text;
    message.message = "I knew that you had the jack of spades all the time, and still I played my ace!";
    GameEvent::dispatchEvent(GameEvent::EVENT_SET_RECIVE_MESSAGE, {{"data", message}});
    advance(1);
    const Node& seat = *table().find("node_player_1");
    EXPECT_TRUE(seat.find("chat_ttf")->visibleOnStage());
    EXPECT_GE(seat.find("send_bg")->toScreen({}).y, 0) << "the screen's edge cuts it";
    EXPECT_GT(seat.z(), table().find("cards_cont1")->z()) << "the player's cards lie over it";
}

TEST_F(BalootStrangerTest, ACardIsAskedForOnceUnlessItIsRefused)
{
    ask();
    ASSERT_EQ(lit(), (Cards{311, 312}));
    play(312);
    hearRoom(Playing);
    hear(13, "[7001,2]"); // the server repeats who has doubled, as after a room message
    ask();
    advance(1);
    EXPECT_EQ(lit(), Cards()) << "the server has not heard it yet";
    advance(3);
    EXPECT_EQ(lit(), (Cards{311, 312})) << "it wants another one";
    play(311);
    hear(19, "[7001,311]");
    advance(4);
    EXPECT_EQ(lit(), Cards());
    EXPECT_EQ(asked, (Lines{"18 [312]", "18 [311]"}));
}

TEST_F(BalootStrangerTest, ACardOnItsWayStaysRaisedAndOneTapPlaysItAgain)
{
    const auto place = [](int number) {
        const Node* hand = table().find("cards_cont1");
        const Node* card = hand->search([=](const Node& node) {
            const auto* card = dynamic_cast<const CardNode*>(&node);
            return card && card->card() == number;
        });
        return card->toScreen({15, card->size().height / 2});
    };
    ask();
    const Vec2 before = place(312);
    play(312);
    advance(1);
    EXPECT_GT(place(312).y, before.y + 10) << "it looks refused";
    ask();
    advance(4);
    ASSERT_EQ(lit(), (Cards{311, 312})) << "the server has refused it";
    tap(place(312));
    EXPECT_EQ(asked, (Lines{"18 [312]", "18 [312]"}));
    hear(19, "[7001,312]");
    advance(1);
    ask("[7001,[3],[]]");
    tap(place(311));
    advance(0.5f);
    tap(place(311));
    EXPECT_EQ(asked.back(), "18 [311]");
}

/// Some servers send the phase Waiting between two deals, too. The stake has been paid by then, and must not be taken
/// off the gold again.
TEST_F(BalootStrangerTest, TheStakeIsNotTakenOffTheGoldAgainInTheNextDeal)
{
    const auto gold = [] { return table().find("gold_bg")->find<Label>("ttf")->text(); };
    app->userData->setGold(7100);
    const std::string before = gold();
    hear(23, json{Waiting, 0}.dump());
    hear(26, "[]");
    EXPECT_EQ(app->gameUser->stakeToPay(), 0) << "the player can give it away";
    hear(23, json{Dealing, 0}.dump());
    advance(1);
    EXPECT_EQ(gold(), before);
}

TEST_F(BalootStrangerTest, ProjectsToldAgainBringNoSecondCard)
{
    ask();
    play(312);
    hear(15, "[[[311,312,313]]]");
    ask();
    advance(1);
    EXPECT_EQ(lit(), Cards());
}

TEST_F(BalootStrangerTest, AHokomMayBeToldBeforeItsSuit)
{
    hear(23, "[3]");
    hear(11, "[7001,10]");
    hear(8, "[7001,[1,1,1,1]]");
    advance(1);
    hear(10, "[7001,3,0]");
    ASSERT_TRUE(menu<SuitQuestion>());
    tap(menu<SuitQuestion>()->find("item_2"));
    hear(10, "[7001,3,0]");
    hear(8, "[7001,[1,1,1,1]]");
    advance(1);
    EXPECT_FALSE(menu<SuitQuestion>()) << "the player has chosen";
    EXPECT_EQ(asked, Lines{"9 [2]"});
}

TEST_F(BalootStrangerTest, ACardWithoutAnAnswerIsNotTheEnd)
{
    ask();
    play(312);
    advance(9);
    EXPECT_EQ(asked, (Lines{"18 [312]", kLogin})) << "how do things stand?";
    hearRoom(Playing);
    hear(4, "[7002]");
    ask();
    EXPECT_EQ(lit(), (Cards{311, 312}));
}

TEST_F(BalootStrangerTest, WhoIsStillPlayedForCanTakeOverAgain)
{
    hear(36, "[7001,1]");
    tap(menu<AwayNotice>()->find("btn"));
    EXPECT_FALSE(menu<AwayNotice>());
    advance(4);
    hear(11, "[7002,10]"); // the game goes on
    advance(5);
    EXPECT_EQ(asked, (Lines{"37 [0]", kLogin}));
    hear(36, "[7001,1]");
    EXPECT_TRUE(menu<AwayNotice>());
}

/// The player says that they are back, but the server's answer is lost with the line, and is not repeated.
TEST_F(BalootStrangerTest, WhoIsBackDeclaresTheirProjects)
{
    hear(36, "[7001,1]");
    tap(menu<AwayNotice>()->find("btn"));
    room->resync();
    hearRoom(Playing);
    hear(4, "[7002]");
    hear(15, "[[[311,312,313]]]");
    asked.clear();
    for (int second = 0; second < 5; ++second)
        GameEvent::dispatchEvent(GameEvent::UPDATE_SERVERTIME);
    EXPECT_EQ(asked, Lines{"16 [[[311,312,313]]]"});
}

TEST_F(BalootStrangerTest, WhatIsToldInOtherFormsTakesNoCardAway)
{
    const Cards all{113, 311, 312}, hearts{311, 312};
    struct Case {
        const char* what;
        std::vector<std::pair<int, const char*>> messages;
        Cards expected;
    };
    for (const Case& c : {
             Case{"the turn comes later", {{27, "[7001,[3],[]]"}, {11, "[7001]"}}, hearts},
             Case{"no suits", {{27, "[7001]"}}, all},
             Case{"a suit that the player lacks", {{27, "[7001,[2]]"}}, all},
             Case{"numbers as texts, and more than is known", {{27, R"(["7001",["3"],[0,0],{"a":1},5])"}}, hearts},
             Case{"the dealer again", {{4, "[7002]"}, {27, "[7001,[3]]"}}, hearts},
             Case{"the cards again", {{3, "[7001,3,2,[311,312]]"}, {27, "[7001,[3]]"}}, hearts},
         }) {
        hear(11, "[7002,10]");
        for (const auto& [command, data] : c.messages)
            hear(command, data);
        advance(3);
        EXPECT_EQ(lit(), c.expected) << c.what;
    }
    hear(2, roomOf(Playing, "0"));
    EXPECT_EQ(lit(), hearts) << "a room without cards";
}

/// The player comes back while cards are dealt.
TEST_F(BalootStrangerTest, CardsThatHaveNotLeftTheDeckCanBePlayed)
{
    room->resync();
    hear(2, roomOf(Dealing, "0"));
    hear(4, "[7002]");
    hear(3, "[7001,3,3,[113,311,312]]");
    hear(10, "[7002,3,4]");
    asked.clear();
    ask();
    play(312);
    EXPECT_EQ(asked, Lines{"18 [312]"});
}

TEST_F(BalootStrangerTest, AQuestionStaysUntilItIsAnswered)
{
    hear(23, "[3]");
    hear(11, "[7001,10]");
    hear(5, "[7001,[]]");
    ASSERT_TRUE(menu<BidQuestion>());
    EXPECT_TRUE(menu<BidQuestion>()->find<Button>("item_4")->enabled()) << "one may always pass";
    hearRoom(FirstBids);
    EXPECT_TRUE(menu<BidQuestion>()) << "the room told again";
    hear(36, "[7001,1]");
    hear(36, "[7001,0]");
    EXPECT_TRUE(menu<BidQuestion>()) << "back before the server has played for the player";
    hear(7, "[7001,4]");
    EXPECT_FALSE(menu<BidQuestion>());
}

/// The player is asked for a bid or the trumps, though the last turn that the server has announced is another player's.
/// A room message must not close the question.
TEST_F(BalootStrangerTest, WhoComesBackTakesNobodysQuestionAway)
{
    hear(11, "[7002,10]");
    for (const auto& [command, question] : {std::pair{5, "[7001,[1,0,1,1]]"}, {8, "[7001,[1,1,1,1]]"}}) {
        hear(command, question);
        advance(1);
        for (const std::string& room : {roomOf(SecondBids), std::string("[]")}) {
            hear(2, room);
            EXPECT_TRUE(menu<BidQuestion>() || menu<SuitQuestion>()) << command << " " << room;
        }
    }
}

TEST_F(BalootStrangerTest, AQuestionMayBeToldBeforeTheRoomAndTheCard)
{
    takeRoom();
    app->enterScene("baloot/views/race/BalootRaceGameScene", {});
    advance(0);
    for (const auto& [command, question] : {std::pair{5, "[7001,[1,0,1,1]]"}, {8, "[7001,[1,1,1,1]]"}}) {
        room->resync();
        hear(1, "[0]");
        hear(command, question);
        hearRoom(SecondBids);
        hear(4, "[7002]");
        hear(22, "[409]");
        hear(11, "[7001,10]");
        advance(1);
        ASSERT_TRUE(menu<AuctionQuestion>()) << command;
        const auto* card = BalootFinger::viewOf<CardNode>(*menu<AuctionQuestion>());
        EXPECT_EQ(dynamic_cast<const CardNode&>(*card).card(), 409) << command;
    }
}

TEST_F(BalootStrangerTest, ProjectsCanBeChosenWhileOthersPlay)
{
    hear(15, "[[[311,312,313]]]");
    hear(11, "[7002,10]");
    hear(13, "[7002,0]");
    hear(10, "[7001,3,2]"); // sent again to a player who has come back
    EXPECT_TRUE(menu<ProjectQuestion>());
}

TEST_F(BalootStrangerTest, ProjectsToldEverySecondAreDeclaredOnceInADeal)
{
    for (const char* dealer : {"[7002]", "[7003]"}) {
        hear(4, dealer);
        advance(2);
        for (int second = 0; second < 9; ++second) {
            hear(15, "[[[311,312,313]]]");
            GameEvent::dispatchEvent(GameEvent::UPDATE_SERVERTIME);
        }
        EXPECT_EQ(std::exchange(asked, {}), Lines{"16 [[[311,312,313]]]"});
    }
}

TEST_F(BalootStrangerTest, ANewDealForgetsTheOneBefore)
{
    hear(10, "[7001,3,2]");
    hear(32, "[7002,-1]");
    hear(28, "[7001]");
    hearRoom(Playing); // the room message comes again, without the dealer
    hear(23, "[2]");
    hear(4, "[7003]");
    advance(2);
    EXPECT_EQ(room->contract.suit, 0);
    EXPECT_EQ(room->getMyInfo()->tricks, 0);
    EXPECT_EQ(room->getMyInfo()->hand_cards, Cards());
}

TEST_F(BalootStrangerTest, AfterALoginTheGameMayBeToldBeforeTheRoom)
{
    hear(10, "[7002,3,1]");
    hear(31, "[[7002,108]]");
    room->resync();
    hear(1, "[0]");
    hear(10, "[7001,3,2]");
    hear(24, "[[50,12],[20,5]]");
    hear(32, "[7001,3]");
    hear(4, "[7002]");
    hearRoom(Playing);
    ask();
    EXPECT_EQ(room->getMyInfo()->tricks, 3);
    EXPECT_EQ(room->contract.suit, 2);
    EXPECT_EQ(room->scores.us.current, 12);
    EXPECT_EQ(room->dealerId, 7002);
    EXPECT_TRUE(room->tableCards.empty()) << "from before the login";
    EXPECT_EQ(lit(), (Cards{311, 312}));
}

TEST_F(BalootStrangerTest, APrivateTableMayBeToldLate)
{
    room->reset();
    room->roomPlayers.clear();
    hear(36, "[7001,1]");
    hear(15, "[[[311,312,313]]]");
    ask();
    hearRoom(Playing);
    EXPECT_TRUE(menu<AwayNotice>()) << "else the player cannot end auto play";
    EXPECT_EQ(lit(), (Cards{311, 312}));
}

TEST_F(BalootStrangerTest, AQuestionGoesWithItsTime)
{
    hear(11, "[7001,10]");
    hear(14, "[7001,2]");
    ASSERT_TRUE(menu<DoubleQuestion>());
    ask(); // the server asks for a card: it is too late to double
    EXPECT_FALSE(menu<DoubleQuestion>());
    EXPECT_EQ(lit(), (Cards{311, 312}));

    hear(8, "[7001,[1,1,1,1]]");
    advance(0.1f);
    room->resync();
    advance(1);
    EXPECT_FALSE(menu<SuitQuestion>()) << "it can't be answered now";
}

/// The server asks again before it has the player's answer, and then goes on without confirming that answer.
TEST_F(BalootStrangerTest, AnAnsweredQuestionDoesNotComeBackLater)
{
    hear(23, "[7]");
    hear(14, "[7001,2]");
    tap(menu<DoubleQuestion>()->find("item_2"));
    hear(14, "[7001,2]");
    hear(15, "[[[311,312,313]]]");
    advance(3.2f);
    EXPECT_TRUE(menu<ProjectQuestion>());
    EXPECT_FALSE(menu<DoubleQuestion>());
}

TEST_F(BalootStrangerTest, TheWaitForPlayersEndsWithTheWait)
{
    for (int left = 9; left > 0; --left)
        hear(38, json{left}.dump());
    ask();
    advance(4);
    EXPECT_EQ(lit(), (Cards{311, 312}));
}

TEST_F(BalootStrangerTest, ATournamentWaitsOrRefuses)
{
    takeRoom();
    room->isMatch = true;
    RoomEntry entry;
    entry.answer = kTournamentLogin;
    GameEntryArgs args;
    args.entry = std::make_shared<RoomEntry>(entry);
    app->enterScene("baloot/views/race/BalootRaceGameScene", args);
    advance(0);
    hear(120, "[2]");
    hearRoom(Waiting);
    EXPECT_TRUE(menu<PrivateRoomTip>()) << "two are still missing";
    hear(110, "[7]");
    EXPECT_TRUE(wait([] { return AppBase::getRunningScene()->sceneName == "baloot/views/BalootHallScene"; }));
}

TEST_F(BalootStrangerTest, EachRoundOfATournamentWaitsForFour)
{
    room->isMatch = true;
    app->enterScene("baloot/views/race/BalootRaceGameScene", {});
    advance(0);
    hear(23, json{Playing, 4}.dump());
    hear(20, "[1]");
    advance(5.1f);
    hear(120, "[2]");
    hearRoom(Playing);
    EXPECT_TRUE(menu<PrivateRoomTip>()) << "two are still missing";
    hear(4, "[7002]");
    EXPECT_FALSE(menu<PrivateRoomTip>()) << "it has begun";
}

/// While the result of a deal shows, the server tells the room again and again. Then it deals, and asks the player.
TEST_F(BalootStrangerTest, HoweverOftenTheRoomIsToldThePlayerIsAskedInTime)
{
    constexpr float kResult = 5, kDealing = 4;
    advance(1);
    asked.clear();
    hear(20, "[1,[1,98,104,10],[1,54,87,0]]");
    for (int time = 0; time < 5; ++time) {
        hearRoom(DealOver);
        hear(23, json{int(DealOver)}.dump());
        hear(4, "[7002]"); // who has dealt
        hear(10, "[7001,1,5]");
        hear(24, "[[50,12],[20,5]]");
        hear(32, "[7001,4]");
    }
    hear(26, "{}");
    hear(23, json{int(Dealing)}.dump());
    hear(4, "[7001]");
    hear(3, "[7001,5,5,[112,308,108,212,110]]");
    hear(3, "[7002,5,5]");
    hear(23, json{int(FirstBids)}.dump());
    hear(11, "[7001,14]");
    hear(5, "[7001,[1,0,1,1]]");
    advance(kResult + kDealing);
    EXPECT_TRUE(menu<BidQuestion>());
    EXPECT_EQ(asked, Lines()) << "no new login";
}

/// A deal's result clears the table, since the server need not announce that the deal has ended.
TEST_F(BalootStrangerTest, AfterItsResultADealIsOffTheTable)
{
    hear(10, "[7001,1,5]");
    EXPECT_EQ(table().find<Label>("ttf_sun")->text(), "SUN") << "it may be told like this";
    hear(24, "[[50,12],[20,5]]");
    hear(31, "[[7002,108]]");
    hear(20, "[1,[1,98,104,10],[1,54,87,0]]");
    EXPECT_TRUE(menu<RoundResultView>());
    advance(5.1f);
    EXPECT_FALSE(menu<RoundResultView>());
    EXPECT_EQ(table().find<Label>("ttf_sun")->text(), "");
    EXPECT_EQ(table().find<Label>("ttf_us_all_score")->text(), "50");
    EXPECT_EQ(table().find<Label>("ttf_us_cur_score")->text(), "0");
    EXPECT_FALSE(menu<CardNode>()) << "neither in the middle nor in a hand";
    EXPECT_FALSE(table().find("operator")->visible());
}

TEST_F(BalootStrangerTest, AfterATournamentsRoundTheOthersGo)
{
    struct Case {
        const char* what;
        bool isMatch;
        int deal;
        bool stay;
    };
    for (const Case& c : {Case{"the third deal", true, 3, true}, Case{"the last deal", true, 4, false},
                          Case{"an ordinary table", false, 4, true}}) {
        room->isMatch = c.isMatch;
        hearRoom(Playing);
        hear(23, json{Playing, c.deal}.dump());
        hear(20, "[1]");
        advance(5.1f);
        EXPECT_EQ(table().seatOf(7002) != nullptr, c.stay) << c.what;
        EXPECT_TRUE(table().seatOf(7001)) << c.what;
    }
}

/// While the player is away, a notice covers the table.
TEST_F(BalootStrangerTest, WhoIsAwayCanLeaveAndReadsTheResults)
{
    const auto pressHome = [this] {
        tap(table().find("btn_home"));
        return menu<TableAlert>() != nullptr;
    };
    hear(36, "[7001,1]");
    ASSERT_TRUE(menu<AwayNotice>());
    ASSERT_TRUE(pressHome());
    tap(menu<TableAlert>()->find("btn_cancel"));
    hear(20, "[1]");
    ASSERT_TRUE(menu<RoundResultView>());
    EXPECT_GT(menu<RoundResultView>()->z(), menu<AwayNotice>()->z());
    advance(5.1f);
    hear(30, "[1]");
    ASSERT_TRUE(menu<GameResultView>());
    EXPECT_FALSE(menu<AwayNotice>());
    EXPECT_FALSE(pressHome()) << "the result has its own way out";
}

/// The result of the last deal shows before that of the game.
TEST_F(BalootStrangerTest, WhoGivesUpCanReadTheResult)
{
    tap(table().find("btn_home"));
    ASSERT_TRUE(menu<TableAlert>());
    advance(0.5f);
    tap(menu<TableAlert>()->find("btn_sure"));
    advance(2);
    hear(20, "[1]");
    hear(35, "[7001]");
    hear(30, "[1]");
    advance(6);
    EXPECT_TRUE(menu<GameResultView>());
}

TEST_F(BalootStrangerTest, WhetherToLeaveIsAskedNoLongerThanItMatters)
{
    takeRoom();
    app->enterScene("baloot/views/BalootGameScene", {});
    advance(0);
    hear(2, R"([5,100,25,0,0,2000,0,0,[[42,7001,"me",1,1,900,0,0,1],[43,7002,"b",1,1,900,0,0,3]]])");
    for (const auto& [command, news] : {std::pair{23, "[1,1]"}, {30, "[1]"}}) {
        tap(table().find("btn_home"));
        advance(0.5f);
        EXPECT_TRUE(menu<TableAlert>()) << command;
        hear(command, news);
        advance(0.5f);
        EXPECT_FALSE(menu<TableAlert>()) << command;
    }
}

TEST_F(BalootStrangerTest, WhoLeavesAGameKeepsTheSeatUntilAnotherPlayerComes)
{
    const Node& middle = *table().find("deskCont");
    hear(35, "[7002]");
    ASSERT_TRUE(table().seatOf(7002));
    EXPECT_TRUE(table().find("node_player_2")->find("left")->visible());
    hearRoom(Playing);
    EXPECT_FALSE(table().find("node_player_2")->find("left")->visible()) << "the player is back";
    hear(35, "[7002]");
    hear(19, "[7002,310]");
    advance(0.5f);
    EXPECT_EQ(middle.childCount(), 1u) << "the server plays for the player";
    hear(28, "[7002]");
    advance(2);
    EXPECT_EQ(middle.childCount(), 0u);
    EXPECT_EQ(table().find("cards_cont2_0")->childCount(), 1u);

    const auto listing = [](const std::string& others) {
        return R"([5,100,20,0,0,2000,0,0,[[42,7001,"me",1,1,900,0,0,1,0,"","",0,0])" + others + "]]";
    };
    hear(23, "[0]"); // between two deals
    hear(2, listing(""));
    hear(35, "[7002]");
    EXPECT_TRUE(table().seatOf(7002));
    hear(2, listing(R"(,[44,7003,"c",1,1,900,0,0,2,0,"","",0,0])"));
    EXPECT_FALSE(table().seatOf(7002));
    ASSERT_TRUE(table().seatOf(7003));
    EXPECT_FALSE(table().find("node_player_2")->find("left")->visible());
}

TEST_F(BalootStrangerTest, ATrickOfSomebodyUnknownDoesNotStayOnTheTable)
{
    hear(19, "[7001,311]");
    hear(28, "[7003]");
    advance(2);
    EXPECT_EQ(table().find("deskCont")->childCount(), 0u);
}

TEST_F(BalootStrangerTest, AFriendWhoLeavesBeforeTheGameLeavesTheSeat)
{
    takeRoom();
    app->enterScene("baloot/views/BalootGameScene", {});
    advance(0);
    hear(2, R"([5,100,25,0,0,2000,0,0,[[42,7001,"me",1,1,900,0,0,1],[43,7002,"b",1,1,900,0,0,3]]])");
    const Node& seat = *table().find("node_player_3");
    ASSERT_TRUE(seat.find("bg")->visible());
    hear(35, "[7002]");
    EXPECT_FALSE(seat.find("bg")->visible());
    EXPECT_FALSE(seat.find("sp_gift")->visible());
}

/// In the second round of bids, the suit of the face-up card can no longer be chosen.
TEST_F(BalootStrangerTest, OnlyASuitThatCanBeChosenStandsBesideHokom)
{
    for (const auto& [phase, shows] :
         {std::pair{FirstBids, true}, {Confirming, true}, {SecondBids, false}, {Confirming, false}}) {
        hear(23, json{phase}.dump());
        hear(22, "[409]");
        hear(5, "[7001,[1,0,1,1]]");
        ASSERT_TRUE(menu<BidQuestion>());
        EXPECT_EQ(menu<BidQuestion>()->find("color_sign")->visible(), shows) << phase;
    }
}

/// The question for a bid covers the other players' bids, so it names the player who has called Hokom.
TEST_F(BalootStrangerTest, WhoIsAskedForABidSeesWhoHasCalledHokom)
{
    hear(23, "[3]");
    hear(5, "[7001,[1,0,1,1]]");
    EXPECT_FALSE(menu<BidQuestion>()->find("caller")->visible());
    hear(7, "[7002,3]");
    hear(5, "[7001,[1,0,0,1]]");
    EXPECT_TRUE(menu<BidQuestion>()->find("caller")->visible());
    hear(7, "[7001,4]");
    hear(4, "[7001]"); // the next deal begins
    advance(2);
    hear(5, "[7001,[1,0,1,1]]");
    EXPECT_FALSE(menu<BidQuestion>()->find("caller")->visible());
}

TEST_F(BalootStrangerTest, AResultSaysWhatTheDealHasBrought)
{
    const auto shown = [this](const char* name) { return menu<RoundResultView>()->find<Label>(name)->text(); };
    hear(24, "[[58,20],[74,30]]");
    for (int card : {113, 311, 312})
        hear(19, json{7001, card}.dump());
    advance(2);
    hear(24, "[[58,20],[96,142]]");
    hear(20, "[0,[0,20,58],[0,132,96,10]]");
    EXPECT_EQ(shown("gain_us") + shown("gain_them"), "+0+22");
    advance(6);
    hear(4, "[7001]"); // no scores come during this deal
    advance(2);
    hear(20, "[1,[0,20,80],[0,132,96,10]]");
    EXPECT_EQ(shown("gain_us") + shown("gain_them"), "+22+0");
    advance(6);
    hear(20, "[0,[0,20,4],[0,132,22,10]]"); // these scores leave out earlier deals
    EXPECT_EQ(shown("gain_us") + shown("gain_them"), "");
}

TEST_F(BalootStrangerTest, ADoubleCanBeReadUntilTheDealEnds)
{
    const auto* times = table().find("ranking")->find<Label>("times");
    hear(10, "[7002,3,4]");
    hear(13, "[7001,2,1]");
    hear(13, "[7002,0]");
    EXPECT_EQ(times->text(), "\u00d72");
    hear(20, "[1]");
    advance(6);
    EXPECT_EQ(times->text(), "");
}

TEST_F(BalootStrangerTest, TheFirstBidsHintCoversNeitherCardsNorBids)
{
    GuideController::begin<BalootGuide>();
    hear(23, "[3]");
    hear(22, "[409]");
    hear(5, "[7001,[1,0,1,1]]");
    advance(0.5f);
    const Node* hint = GuideController::shown();
    ASSERT_TRUE(hint);
    const Node& card = *menu<BidQuestion>()->find("card_3");
    EXPECT_GT(hint->find("fox")->toScreen({0, 0}).y, card.toScreen({0, 0}).y);
}

TEST_F(BalootStrangerTest, TheFirstCardIsPlayedThroughItsHint)
{
    GuideController::begin<BalootGuide>();
    ask();
    advance(2);
    ASSERT_TRUE(GuideController::shown());
    play(312);
    EXPECT_EQ(asked, Lines{"18 [312]"});
}

TEST_F(BalootStrangerTest, WhyACardIsRefusedLiesAboveAHintButNotAboveTheChat)
{
    const Node& reason = *table().child("tip");
    hear(10, "[7002,3,3]");
    hear(31, "[[7002,310]]");
    ask();
    play(113);
    ASSERT_TRUE(reason.visible());
    tap(table().find("btn_chat"));
    ASSERT_TRUE(menu<ChatPanel>());
    EXPECT_LT(reason.z(), menu<ChatPanel>()->z());
    tap(table().find("btn_chat_exit"));

    GuideController::begin<BalootGuide>();
    hear(11, "[7002,10]");
    ask();
    advance(2);
    ASSERT_TRUE(GuideController::shown());
    play(113);
    EXPECT_GT(reason.z(), GuideController::shown()->z());
}

TEST_F(BalootStrangerTest, WhoHasTurnedFromTheChatToTheTableSeesTheCards)
{
    stage.hasKeys = true;
    tap(table().find("btn_chat"));
    const auto* field = menu<ChatPanel>()->find<TextField>("edix_bg");
    tap(field);
    tap(field->toScreen({0, -20})); // a tap on the panel
    EXPECT_TRUE(field->editing());
    tap({100, 1000});
    ask();
    EXPECT_FALSE(menu<ChatPanel>());
}

TEST_F(BalootStrangerTest, WhoTapsOnPassesAgainAndBidsNothing)
{
    constexpr const char *kPass = "item_4", *kHokom = "item_1";
    for (const auto& [answer, bids] : {std::pair(kPass, 2u), {kHokom, 1u}}) {
        for (const char* round : {"[2]", "[3]"}) {
            hear(23, round);
            hear(5, "[7001,[1,1,1,1]]");
            const Vec2 place = middleOf(*menu<BidQuestion>()->find(answer));
            for (int touch = 0; touch < 4; ++touch, advance(0.5f))
                tap(place);
            hear(7, "[7001,4]");
        }
        EXPECT_EQ(std::exchange(asked, {}).size(), bids) << answer;
        advance(1);
    }
}

/// Else the tap on another gift would only end the hint, and GIVE would pay for the first one.
TEST_F(BalootStrangerTest, GiftsCanBeChosenWhileTheHintShowsHowToGiveThem)
{
    GuideController::begin<BalootGuide>();
    app->userData->setGold(10000); // enough for a gift
    tap(table().find("node_player_2")->find("sp_gift"));
    const Node* picker = menu<ChatGiftViewBase>();
    ASSERT_TRUE(picker && !GuideController::shown()) << "the player has not seen the gifts yet";
    const Node* candies = picker->search([](const Node& node) {
        const auto* cell = dynamic_cast<const GiftCell*>(&node);
        return cell && cell->gift.gold == 2000;
    });
    advance(2.6f);
    ASSERT_TRUE(GuideController::shown());
    tap(candies);
    EXPECT_EQ(picker->find("send_bg")->find<Label>("gold_nums")->text(), "2000");
    advance(3.1f); // the hint has just gone
    tap(picker->find("gift_nums_01"));
    EXPECT_EQ(picker->find("send_bg")->find<Label>("gift_nums")->text(), "9");
}

TEST_F(BalootStrangerTest, NothingHidesAQuestionToThePlayer)
{
    for (const auto& [command, question] : {std::pair{5, "[7001,[1,0,1,1]]"},
                                            {8, "[7001,[1,1,1,0]]"},
                                            {14, "[7001,2]"},
                                            {15, "[[[[107,108,109]]]]"},
                                            {27, "[7001,[3],[]]"}}) {
        tap(table().find("btn_chat"));
        Store::open(table());
        hear(command, question);
        EXPECT_FALSE(menu<Store>() || menu<ChatPanel>()) << command;
        advance(1);
    }
}

TEST_F(BalootStrangerTest, ATapMeantForTheStoreIsNoBid)
{
    Store::open(table());
    hear(5, "[7001,[1,0,1,1]]");
    tap(menu<BidQuestion>()->find("item_1"));
    EXPECT_EQ(asked, Lines());
    advance(0.6f);
    tap(menu<BidQuestion>()->find("item_1"));
    EXPECT_EQ(asked, Lines{"6 [3]"});
}

TEST_F(BalootStrangerTest, AnUnfinishedMessageWaitsInTheChat)
{
    const auto openChat = [this] {
        advance(0.5f);
        tap(table().find("btn_chat"));
        return menu<ChatPanel>()->find<TextField>("edix_bg");
    };
    openChat()->setText("good");
    ask();
    TextField* field = openChat();
    EXPECT_EQ(field->text(), "good");
    tap(menu<ChatPanel>()->find("btn_send_bg"));
    EXPECT_EQ(openChat()->text(), "");
}

TEST_F(BalootStrangerTest, WhoIsWritingIsInterruptedByNoQuestion)
{
    const Vec2 aboveChat{100, 1000};
    for (const auto& [command, question] : {std::pair{5, "[7001,[1,0,1,1]]"}, {27, "[7001,[3],[]]"}}) {
        tap(table().find("btn_chat"));
        auto* field = menu<ChatPanel>()->find<TextField>("edix_bg");
        field->beginEditing();
        hear(11, "[7002,10]");
        tap(aboveChat);
        ASSERT_TRUE(menu<ChatPanel>()) << "nobody waits for the player";
        field->beginEditing();
        hear(11, "[7001,10]");
        hear(command, question);
        advance(1);
        ASSERT_TRUE(menu<ChatPanel>()) << command;
        EXPECT_TRUE(field->editing());
        tap(aboveChat);
        EXPECT_FALSE(menu<ChatPanel>()) << command;
        EXPECT_EQ(asked, Lines());
        advance(1);
    }
}

TEST_F(BalootStrangerTest, AResultGoesWhenTheGameIsToldAnew)
{
    hear(20, "[1]");
    ASSERT_TRUE(menu<RoundResultView>());
    room->resync();
    EXPECT_FALSE(menu<RoundResultView>());
}

TEST_F(BalootStrangerTest, DoublingLastsUntilSomebodyHasAnswered)
{
    hear(14, "[7001,2]");
    hear(11, "[7002,10]");
    EXPECT_TRUE(menu<DoubleQuestion>());
    hear(13, "[7002,2]");
    EXPECT_FALSE(menu<DoubleQuestion>());
}

TEST_F(BalootStrangerTest, WhoLeavesForATournamentSeesNoResult)
{
    table().leaveForTournament();
    hear(30, "[1]");
    advance(0.1f);
    EXPECT_EQ(AppBase::getRunningScene()->sceneName, "baloot/views/BalootHallScene");
}

TEST_F(BalootStrangerTest, ATournamentTellsThePlayersRank)
{
    app->enterScene("baloot/views/race/BalootRaceGameScene", {});
    advance(0.1f);
    const size_t before = table().childCount();
    for (const size_t banners : {1, 0}) {
        hear(121, "[1]");
        advance(1.6f);
        EXPECT_EQ(table().childCount(), before + banners);
        advance(2);
    }
    EXPECT_EQ(table().find("ranking")->find<Label>("ttf_desition")->text(), "Round 1");
    hear(20, "[1,[0,0,0,0],[0,0,0,0],16]");
    EXPECT_EQ(table().find("bg_1")->find<Label>("ttf")->text(), "16") << "the bar agrees with the result";
    advance(5.1f);
    hear(36, "[7001,1]");
    ASSERT_TRUE(menu<AwayNotice>());
    hear(113, R"([[7002,"b",30],[7001,"me",20]])");
    EXPECT_FALSE(menu<AwayNotice>());
    tap(table().find("btn_home"));
    EXPECT_FALSE(menu<TableAlert>()) << "the ranking has its own way out";
    EXPECT_EQ(table().find("bg_1")->find<Label>("ttf")->text(), "20") << "and with the ranking";
    EXPECT_EQ(table().find("bg_2")->find<Label>("ttf")->text(), "2/2");
}

TEST_F(BalootStrangerTest, TheFinalRankingOutlivesTheLine)
{
    takeRoom();
    room->isMatch = true;
    app->enterScene("baloot/views/race/BalootRaceGameScene", {});
    advance(0);
    hearRoom(Playing);
    hear(20, "[1]"); // the deal's result shows for 5 s
    hear(113, R"([[7002,"b",90],[7001,"me",70]])");
    asked.clear();
    room->line->reconnect(); // after the server has hung up
    EXPECT_EQ(asked, Lines());
    advance(7);
    EXPECT_TRUE(BalootFinger::viewOf<Standings>(table()));
}

TEST_F(BalootStrangerTest, ATournamentsEndShowsThePlaceAndOnlyWinnersGold)
{
    const auto textOf = [](const Node& part) { return part.visibleOnStage() ? part.find<Label>("ttf")->text() : ""; };
    std::string tenBetter;
    for (int player = 1; player <= 10; ++player)
        tenBetter += "[" + std::to_string(player) + ",\"b\",90],";
    const struct {
        std::string ranking, place, words, gold;
    } ends[] = {
        {R"([[7002,"b",90],[7001,"me",90]])", "1", "Congrats!", "\u200e50 K Gold"},
        {"[" + tenBetter + R"([7001,"me",70]])", "11", "GOOD GAME!", ""},
        {"[" + tenBetter + R"([11,"b",70]])", "", "GOOD GAME!", ""}, // the list ends before the player's place
    };
    for (const auto& end : ends) {
        SCOPED_TRACE(end.ranking);
        app->enterScene("baloot/views/race/BalootRaceGameScene", {});
        advance(0.1f);
        hear(113, end.ranking);
        advance(1.5f);
        const Node* shown = menu<FinalStandings>();
        ASSERT_TRUE(shown);
        EXPECT_EQ(textOf(*shown->find("place")), end.place);
        EXPECT_EQ(textOf(*shown->find("words")), end.words);
        EXPECT_EQ(textOf(*shown->find("gold")), end.gold);
    }
}

TEST_F(BalootStrangerTest, ATournamentWithoutResultsHasNoPodium)
{
    app->enterScene("baloot/views/race/BalootRaceGameScene", {});
    advance(0.1f);
    hear(113, "[]");
    advance(0.5f);
    EXPECT_EQ(menu<FinalStandings>()->find<Label>("ttf_empty")->text(), "No results yet");
    EXPECT_FALSE(menu<FinalStandings>()->find("podium"));
}

TEST_F(BalootStrangerTest, TheListFollowsATournamentsEndSoonOrAtATap)
{
    constexpr const char* kRanking = R"([[7002,"b",90],[7001,"me",70]])";
    const auto isListShown = [this] { return menu<FinalStandings>()->find("list")->visibleOnStage(); };
    for (const bool taps : {true, false}) {
        app->enterScene("baloot/views/race/BalootRaceGameScene", {});
        advance(0.1f);
        hear(113, kRanking);
        advance(1);
        ASSERT_FALSE(isListShown());
        if (taps)
            tap(Vec2{100, 300});
        advance(taps ? 0.1f : 3);
        EXPECT_TRUE(isListShown());
        hear(113, kRanking); // again
        advance(1);
        EXPECT_TRUE(isListShown());
        tap(menu<FinalStandings>()->find("btn_close"));
        advance(0.1f);
        EXPECT_EQ(AppBase::getRunningScene()->sceneName, "baloot/views/BalootHallScene");
    }
}

/// The player may share it, and press OK while the picture is being taken.
TEST_F(BalootStrangerTest, TheCupStaysUntilOk)
{
    app->enterScene("baloot/views/race/BalootRaceGameScene", {});
    advance(0.1f);
    hear(113, R"([[7001,"me",90],[7002,"b",70]])");
    const auto isListShown = [this] { return menu<FinalStandings>()->find("list")->visibleOnStage(); };
    advance(20);
    tap(Vec2{100, 300});
    advance(0.5f);
    EXPECT_FALSE(isListShown());
    tap(menu<FinalStandings>()->find("btn_share"));
    advance(0.05f);
    tap(menu<FinalStandings>()->find("btn_sure"));
    advance(5);
    EXPECT_TRUE(isListShown());
}

TEST_F(BalootStrangerTest, TheResultStaysOnceThePlayerHasLeft)
{
    hear(55, "[[35,[7001]],[30,[1]]]");
    advance(3);
    EXPECT_TRUE(menu<GameResultView>());
}

/// Some servers answer the farewell, but never send that the player has left.
TEST_F(BalootStrangerTest, WhoIsOutIsNotLeftAtTheTable)
{
    hear(21, "[1]");
    advance(4);
    EXPECT_FALSE(AppBase::getRunningScene()->isMatch());
}

/// When the program returns from the background, the client drops all waiting messages, even the one that says that the
/// player is removed.
TEST_F(BalootStrangerTest, WhoIsRemovedAndAwayForAMomentIsNotLeftAtTheTable)
{
    hear(20, "[1]"); // the deal's result shows for 5 s
    hear(35, "[7001,1]");
    table().qelGlobalfunctionOnPause();
    table().qelGlobalfunctionOnResume();
    advance(1);
    EXPECT_FALSE(AppBase::getRunningScene()->isMatch());
}

TEST_F(BalootStrangerTest, AGameEndsOnce)
{
    hear(55, "[[30,[1]],[30,[1]]]");
    int results = 0;
    for (const Node* child : table().children())
        results += dynamic_cast<const GameResultView*>(child) != nullptr;
    EXPECT_EQ(results, 1);
}

TEST_F(BalootStrangerTest, ARecordedGameCanBeWatchedAgain)
{
    Preferences::setText("b", "[[0,1,[]],[1,2," + roomOf(Playing) + "],[1,55,[[4,[7002]],[24,[[104,21],[87,14]]]]]," +
                                  "[1,19,[7001,311]]]");
    app->enterScene("baloot/views/BalootGameBackScene", {});
    advance(12);
    const auto& room = dynamic_cast<const GameUser&>(*app->gameUser);
    EXPECT_EQ(room.getMyInfo()->hand_cards, (Cards{113, 312}));
    EXPECT_EQ(room.scores.us.all, 104);
    EXPECT_TRUE(BalootFinger::viewOf<CardNode>(*table().find("deskCont")));
}

} // namespace

} // namespace baloot
