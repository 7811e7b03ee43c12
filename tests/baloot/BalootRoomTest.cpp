#include "app/product/baloot/model/ChatLog.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Questions.h"
#include "support/AppTest.h"

namespace baloot {

namespace {

class BalootRoomTest : public AppTest {
protected:
    BalootRoomTest()
    {
        logIn();
        app->gameUser = room;
    }
    void hear(int command, const std::string& data) { room->dataDispatch(command, json::parse(data)); }
    /// Sends a room message in which the player sits at seat 3 and has these cards.
    void hearRoom(const std::string& cards = "[311,207]")
    {
        hear(2, R"([5,100,20,9,0,2000,0,2,[
            [42,7001,"me",1,6,900,1,2,3,0,"cat.png","",0,2,)" +
                    cards + R"(],
            [43,7002,"b",2,7,800,0,0,4,0,"","",0,3],
            [44,7003,"c",1,8,700,0,0,1,0,"","",0,3,[0,0,0]],
            [45,7004,"d",1,9,600,0,0,2,0,"","",0,3,[]]]])");
    }
    const Cards& hand() const { return room->getMyInfo()->hand_cards; }

    std::shared_ptr<GameUser> room = std::make_shared<GameUser>(7001, 42, "session");
};

TEST_F(BalootRoomTest, TakesInTheRoom)
{
    hearRoom();
    EXPECT_EQ(room->getAnte(), 500);
    EXPECT_EQ(room->cur_count, 2);
    EXPECT_EQ(hand(), (Cards{207, 311}));
    EXPECT_EQ(room->getPlayerInfo(7002)->hand_cards, (Cards{0, 0, 0}));
    std::string seats;
    for (const auto& [view, player] : room->getRoomPlayers())
        seats += std::to_string(view) + ":" + std::to_string(player->playerId) + " ";
    EXPECT_EQ(seats, "1:7001 2:7002 3:7003 4:7004 ");

    hear(2, R"([5,100,20,9,0,4000,0,[[42,7001,"me",1,6,900,1,2,3,0,"cat.png","",0,1,[207]]]])");
    EXPECT_EQ(room->cur_count, 2) << "there is none in this one";
    EXPECT_EQ(room->roomPlayers.size(), 4u) << "the server plays for who isn't there";
    EXPECT_EQ(room->getAnte(), 1000);
}

TEST_F(BalootRoomTest, WhoComesBackInTheLastTrickReadsWhatTheDealHasBrought)
{
    room->setReconnection(true);
    hear(1, "[0]");
    hearRoom("[]");
    hear(4, "[7002]");
    hear(24, "[[41,12],[30,14]]");
    hear(24, "[[59,0],[30,0]]");
    EXPECT_EQ(room->scoresBefore.us.all, 41);
    hear(4, "[7003]");
    EXPECT_EQ(room->scoresBefore.us.all, 59);
}

TEST_F(BalootRoomTest, BeforeTheGameAListingIsComplete)
{
    const std::string begin = R"([5,100,25,0,0,2000,0,0,[[1,7001,"me",1,1,0,0,0,1])";
    hear(2, begin + R"(,[2,7002,"b",1,1,0,0,0,3]]])");
    EXPECT_EQ(room->roomPlayers.size(), 2u);
    hear(2, begin + "]]");
    EXPECT_EQ(room->roomPlayers.size(), 1u);
}

TEST_F(BalootRoomTest, WhileSearchingPlayersAddUp)
{
    room->search();
    for (const char* rows :
         {R"([1,7001,"me",1,1,0,0,0,1]])", R"([2,7002,"b",1,1,0,0,0,2]])", R"([3,7003,"c",1,1,0,0,0,2]])"})
        hear(2, std::string("[5,100,20,0,0,2000,0,0,[") + rows + "]");
    EXPECT_EQ(room->roomPlayers.size(), 2u);
    EXPECT_TRUE(room->getPlayerInfo(7003)) << "who has the seat now";
}

/// When the server refuses to let the player leave, the game is about to begin. The room counts it as begun, until a
/// room message shows a free seat.
TEST_F(BalootRoomTest, ARefusalToLeaveHoldsWhileTheTableIsFull)
{
    room->search();
    const auto seat = [this](int number, int phase = 0) {
        hear(2, "[5,100,20," + std::to_string(phase) + ",0,2000,0,0,[[1," + std::to_string(7000 + number) +
                    R"(,"a",1,1,0,0,0,)" + std::to_string(number) + "]]]");
    };
    seat(1);
    seat(2);
    hear(21, "[0]");
    EXPECT_TRUE(room->hasBegun());
    seat(3);
    EXPECT_FALSE(room->hasBegun());
    seat(4);
    hear(21, "[0]");
    seat(4);
    EXPECT_TRUE(room->hasBegun());
    seat(4, FirstBids);
    room->roomPlayers.erase(7004);
    seat(3);
    EXPECT_TRUE(room->hasBegun()) << "whoever leaves a game";
}

TEST_F(BalootRoomTest, TheHandSurvivesWhatThePlayerSaysBeforeItIsWhole)
{
    room->stopPlaying();          // as when the client logs in again
    room->setReconnection(false); // as when the player sends something
    EXPECT_TRUE(room->isReconnection);
    hearRoom();
    hear(4, "[7002]");
    EXPECT_EQ(hand().size(), 2u);
    EXPECT_FALSE(room->isReconnection);
    hear(4, "[7003]");
    EXPECT_TRUE(hand().empty()) << "a new deal";
}

TEST_F(BalootRoomTest, ADealAsItIsTold)
{
    hearRoom();
    hear(26, "[]");
    hear(4, "[7002]");
    hear(3, "[7001,5,5,[401,311,309,101,110]]");
    hear(3, "[7002,5,5,[]]");
    EXPECT_EQ(hand(), (Cards{110, 101, 309, 311, 401})) << "as without trumps";
    EXPECT_EQ(room->getPlayerInfo(7002)->hand_cards.size(), 5u);
    hear(22, "[307]");
    hear(10, "[7003,0,5]");
    EXPECT_EQ(room->getTrumps().suit, 0) << "the player has only passed";
    hear(10, "[7001,3,3]");
    hear(25, "[7001,307]");
    EXPECT_EQ(hand(), (Cards{110, 101, 307, 309, 311, 401}));
    EXPECT_EQ(room->openCard, 0);
    hear(19, "[7001,311]");
    hear(19, "[7002,308]");
    EXPECT_EQ(room->tableCards.size(), 2u);
    EXPECT_EQ(hand().size(), 5u);
    hear(28, "[7001]");
    EXPECT_EQ(room->getMyInfo()->tricks, 1);
    EXPECT_TRUE(room->tableCards.empty());
    hear(10, "[7001,2,0]");
    EXPECT_TRUE(room->isSun()) << "Ashkal";
}

TEST_F(BalootRoomTest, KnowsWhyACardMayNotBePlayed)
{
    constexpr struct {
        const char *table, *playable;
        int card;
        const char* rule;
    } kCases[] = {
        {"[]", "[7001,[2]]", 311, "MAY_NOT_LEAD_TRUMP"},
        {"[[7004,210]]", "[7001,[2]]", 311, "MUST_FOLLOW_SUIT"},
        {"[[7004,108]]", "[7001,[3]]", 207, "MUST_TRUMP"},
        {"[[7004,308]]", "[7001,[3],[1,309]]", 307, "MUST_BEAT_TRUMP"},
        {"[[7004,308]]", "[7001,[3],[1,309]]", 311, ""},
    };
    hearRoom("[311,307,207]");
    hear(10, "[7001,3,3]");
    EXPECT_EQ(room->getRuleAgainst(311), "") << "it is not the player's turn";
    for (const auto& [table, playable, card, rule] : kCases) {
        hear(31, table);
        hear(27, playable);
        EXPECT_EQ(room->getRuleAgainst(card), rule);
    }
}

TEST_F(BalootRoomTest, EqualScoresShareTheirPlace)
{
    hear(113, R"([[1,"a",90],[2,"b",90],[3,"c",70],[4,"d",70],[5,"e",50],[6,"f",60],[7,"g"]])");
    std::vector<int> places;
    for (const RankingRow& row : *room->match_ranking)
        places.push_back(row.no);
    EXPECT_EQ(places, (std::vector<int>{1, 1, 3, 3, 5, 0, 0}));
}

TEST_F(BalootRoomTest, TheResultKnowsWhoIsStillHere)
{
    hearRoom();
    hear(30, R"([1,[152,[7001,500],[7003,500]],[90,[7002,-500],[9999,-500]],[[7001,300,20,0],[9999,100,0,1]],600])");
    ASSERT_TRUE(room->isOver());
    const GameResult& result = *room->getResultData;
    EXPECT_EQ(result.us.players.at(1).nickname, "c");
    EXPECT_EQ(result.them.players.at(1).nickname, "");
    EXPECT_TRUE(result.points.at(1).hasLeft);
}

TEST_F(BalootRoomTest, MessagesInOtherForms)
{
    EXPECT_FALSE(PlayerLeft::read({7001}).wasRemoved);
    EXPECT_TRUE(PlayerLeft::read({7001, 0}).wasRemoved);
    EXPECT_FALSE(PlayerLeft::read({7001, false}).wasRemoved);
    EXPECT_EQ(ProjectMenu::read(json::parse("[[[107,108,109],[]],[[110,210,310,410]]]")).projects.size(), 2u);
    EXPECT_EQ(Entries::read<BidMenu>({7001}).offers, (std::vector<int>{0, 0, 0, 1}));
    EXPECT_EQ(Entries::write(AskProjects{}), json::parse("[[]]"));
    EXPECT_EQ(Entries::write(AskDouble{}), json::parse("[0]"));
    EXPECT_EQ(Entries::write(AskDouble{Double, Open}), json::parse("[2,2]"));
    EXPECT_EQ(Entries::write(AskLeave{}), json::object());
}

TEST_F(BalootRoomTest, TheDeviceKeepsWhatHasBeenSaidInTheLastRoom)
{
    constexpr int kRoom = 5, kNextRoom = 6;
    room->room_id = kRoom;
    ChatMessage message;
    for (const char* text : {"hi", "hello"}) {
        message.message = text;
        room->chatList.push_back(message);
        ChatLog::addChatLog(*room, message);
    }
    const std::vector<ChatMessage> log = ChatLog::getChatLogHandle(kRoom);
    ASSERT_EQ(log.size(), 2u);
    EXPECT_EQ(log[0].message + " " + log[1].message, "hi hello");
    EXPECT_TRUE(ChatLog::getChatLogHandle(kNextRoom).empty());
    EXPECT_TRUE(ChatLog::getChatLogHandle(kRoom).empty());
}

} // namespace

} // namespace baloot
