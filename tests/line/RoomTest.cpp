#include "app/utils/event/GameEvent.h"
#include "app/utils/network/Entries.h"
#include "support/ConnectionTest.h"

namespace {

using Lines = std::vector<std::string>;

class RoomTest : public ConnectionTest {
protected:
    RoomTest()
    {
        for (auto [id, account] : {std::pair(7001, 42), {7002, 43}, {7003, 44}})
            seat(room->roomPlayers, id, account);
        seat(room->viewerInfo, 7004, 45);
        for (const char* game : {"", "Yahtzee", "Baloot"})
            for (int id : {7001, 7002, 0})
                Preferences::remove(game + std::string(*game ? "P" : "p") + "layerid" + std::to_string(id));
        Preferences::remove("settinggamechat");
    }

    static void seat(std::map<long long, std::unique_ptr<BasePlayer>>& people, long long id, long long account)
    {
        people[id] = std::make_unique<BasePlayer>();
        people[id]->playerId = id;
        people[id]->aid = account;
    }
    void hear(int command, const json& data) { room->dataDispatch(command, data); }
};

TEST_F(RoomTest, EachMessageReachesTheModelAndThenTheScene)
{
    room->registerViewCallback(3, [this](const json& data) { heard.push_back("view " + data.dump()); });
    room->registerViewCallback(3, nullptr);
    room->registerDataCallback(4, [this](const json&) {
        room->registerViewCallback(4, [this](const json&) { heard.push_back("view of 4"); });
        throw std::runtime_error("a fault in one handler");
    });
    hear(55, json::parse("[[3,\"x\"],[4,\"y\"],[3,\"z\"],[500,0]]"));
    EXPECT_EQ(news(), (Lines{"3 \"x\"", "view \"x\"", "view of 4", "3 \"z\"", "view \"z\""}));
    ASSERT_EQ(errors.size(), 1u);
    errors.clear();
    hear(55, {{"no", "list"}});
    EXPECT_EQ(news(), Lines{});
}

struct Turn {
    static constexpr int command = 11;
    int player = 0;
    auto entries() { return std::tie(player); }
};
struct Gift {
    static constexpr int command = 36;
    int number = 0;
    auto entries() { return std::tie(number); }
};

struct AskTurn : PlainMessage<5> {
    static constexpr int answers[] = {Turn::command};
};

class Match : public BaseUser {
public:
    Match() : BaseUser(7001, 42, "session")
    {
        inTurn<Turn>([this](const Turn& turn) { player = turn.player; });
        atOnce<Gift>([this](const Gift& gift) { gifts += gift.number; });
    }
    int player = 0;
    int gifts = 0;
};

TEST_F(RoomTest, TheModelIsAsFarAsWhatThePlayersSee)
{
    const auto match = std::make_shared<Match>();
    room = match;
    hear(11, {1});
    EXPECT_EQ(match->player, 1) << "without a scene nothing waits";

    std::vector<EventQueue::Done> ends;
    match->listen<Turn>(*stage.scene(), [&](const Turn& turn, EventQueue::Done done) {
        EXPECT_EQ(match->player, turn.player);
        ends.push_back(std::move(done));
    });
    match->listen<Turn>(*stage.scene(), [](const Turn&) {}); // the room does not wait for this listener
    hear(55, {{11, {2}}, {11, {3}}, {36, {5}}});
    EXPECT_EQ(match->player, 2);
    EXPECT_EQ(match->gifts, 5);
    ends[0]();
    EXPECT_EQ(match->player, 3);

    hear(11, {4});
    match->stopPlaying();
    ends[1]();
    EXPECT_EQ(match->player, 3) << "what waited is old";
    hear(11, {5});
    EXPECT_EQ(match->player, 5);
}

TEST_F(RoomTest, AQuestionIsOpenUntilItsAnswerIsPlayedAndNobodyWaitsForEver)
{
    const auto match = std::make_shared<Match>();
    room = match;
    match->line->onConnected([] {});
    match->line->connect("127.0.0.1", peer.port());
    meet();
    ASSERT_TRUE(wait([&] { return match->line->isConnected(); }));
    int logins = 0;
    match->addEventListener(BaseUser::OUT_OF_STEP, *stage.scene(), [&](const Event&) { ++logins; });
    std::vector<EventQueue::Done> ends;
    match->listen<Turn>(*stage.scene(), [&](const Turn&, EventQueue::Done done) { ends.push_back(std::move(done)); });
    hear(11, {1});
    for (int i = 0; i < 2; ++i)
        match->ask(AskTurn{});
    for (int turn : {2, 3})
        hear(11, {turn});
    advance(9);
    EXPECT_EQ(logins, 0) << "both answers are there";
    ends[0]();
    EXPECT_TRUE(match->awaits<AskTurn>()) << "the second one";
    ends[1]();
    EXPECT_FALSE(match->awaits<AskTurn>());

    match->ask(AskTurn{});
    advance(9);
    EXPECT_EQ(logins, 1);
    EXPECT_FALSE(match->awaitsAnswer());
}

TEST_F(RoomTest, AHandlerMayLeaveTheRoom)
{
    room->registerDataCallback(42, [this](const json&) { room = app->gameUser = nullptr; });
    hear(55, json::parse("[[42,0],[3,2]]"));
    EXPECT_EQ(news(), Lines{"3 2"}) << "the batch still belongs to it";
}

TEST_F(RoomTest, KnowsWhoIsHere)
{
    EXPECT_EQ(room->getMembers(), "[43,44,45]");
    EXPECT_EQ(room->getPlayerIdFrByAid(43), 7002);
    EXPECT_EQ(room->getPlayerIdFrByAid(45), 7004);
    EXPECT_EQ(room->getPlayerIdFrByAid(46), 0);
    EXPECT_EQ(room->getPlayerInfo(7004), nullptr);
    EXPECT_TRUE(room->getMyInfo()->isMine());
    EXPECT_FALSE(room->getRoomPlayerInfo(7004)->isMine());
}

TEST_F(RoomTest, ReadsChatMessagesAsTheirKindSays)
{
    Platform::gameId = GAME_GUESS_ID;
    std::string raised;
    GameEvent::addEventListener(GameEvent::EVENT_SET_RECIVE_MESSAGE, *stage.scene(),
                                [&](const Event& event) { raised = event.get<ChatMessage>("data").message; });
    json message{{"contentType", 1}, {"from", "43"}, {"content", "well+done%21"}, {"moId", 9}, {"extend", ""}};
    room->setReciveMessage(message);
    EXPECT_EQ(raised, "well done!");
    EXPECT_EQ(room->chatList.back().playerId, 7002);
    EXPECT_EQ(room->chatList.back().moId, "9");
    message.update({{"contentType", 2}, {"extend", "{\"audioTime\":7}"}});
    room->setReciveMessage(message);
    EXPECT_EQ(raised, "well+done%21");
    EXPECT_EQ(room->chatList.back().voiceTime, 7);
    message["extend"] = R"({"audioTime":9999999999})";
    room->insertMessageHandle(message);
    EXPECT_EQ(room->curChatMessage.voiceTime, 60) << "recordings end after a minute";
    message["extend"] = "[";
    room->insertMessageHandle(message);
    EXPECT_EQ(room->curChatMessage.message, "well done!");
    EXPECT_EQ(room->curChatMessage.voiceTime, 0);
    EXPECT_EQ(room->chatList.size(), 4u);
    EXPECT_EQ(room->chatList.front().message, "well done!") << "the newest of the history is told first";
}

TEST_F(RoomTest, OnTheDesktopSomebodyAnswers)
{
    Platform::sendMsg(ChatMessage::Text, room->getMembers(), 100, "hi");
    advance(3);
    ASSERT_EQ(room->chatList.size(), 1u);
    EXPECT_NE(room->chatList[0].playerId, room->playerId);
    EXPECT_NE(room->getRoomPlayerInfo(room->chatList[0].playerId), nullptr);
}

TEST_F(RoomTest, PlayersMayBeMuted)
{
    constexpr int kMe = 42, kOther = 43, kStranger = 99;
    struct Case {
        int game, from;
        const char* set;
        bool value, accepted;
    };
    for (const Case& c :
         {Case{1, kOther, "", true, true}, Case{1, kOther, "YahtzeePlayerid7002", true, false},
          Case{1, kMe, "YahtzeePlayerid7001", true, true}, Case{1, kStranger, "", true, false},
          Case{2, kOther, "", true, true}, Case{2, kOther, "settinggamechat", false, false},
          Case{2, kMe, "settinggamechat", false, true}, Case{2, kOther, "playerid7002", true, false},
          Case{3, kOther, "settinggamechat", false, true}, Case{3, kOther, "Balootplayerid7002", true, false},
          Case{3, kMe, "Balootplayerid7001", true, true}, Case{4, kStranger, "", true, true},
          Case{5, kOther, "playerid7002", true, true}}) {
        Platform::gameId = c.game;
        Preferences::setFlag(c.set, c.value);
        room->chatList.clear();
        room->setReciveMessage({{"contentType", 3}, {"from", c.from}, {"content", "5"}});
        EXPECT_EQ(room->chatList.size(), size_t(c.accepted)) << c.game << " " << c.from << " " << c.set;
        EXPECT_EQ(room->curChatMessage.message, "5");
        Preferences::remove(c.set);
    }
}

TEST_F(RoomTest, AMessagesEntriesAreReadOneAfterTheOther)
{
    int result = 9;
    bool first = false, second = true;
    std::string name = "before";
    json rest;
    long long missing = 5;
    Entries::readFields(json::parse("[\"2.5\",true,0,\"skipped\",12,[7]]"), result, first, second, std::ignore, name,
                        rest, missing);
    EXPECT_EQ(result, 3);
    EXPECT_TRUE(first && !second);
    EXPECT_EQ(name, "12");
    EXPECT_EQ(rest, json::parse("[7]"));
    EXPECT_EQ(missing, 5);
}

} // namespace
