#include "app/product/spy/model/Requests.h"
#include "server/lobby/Halls.h"
#include "support/ServerTest.h"
#include "support/SpyPlayer.h"

namespace spy {

namespace {

class SpyMatchTest : public ServerTest {
protected:
    SpyMatchTest() { useTable(GAME_SPY_ID); }

    template <class Condition> bool playUntil(Condition condition)
    {
        constexpr double kLongest = 24 * 3600;
        for (const double start = stage.time(); !condition() && stage.time() < start + kLongest && !HasFailure();)
            stage.advance(0.1f);
        return condition();
    }
};

TEST_F(SpyMatchTest, WhoOnlySpeaksIsNotAsleep)
{
    Scene& scene = *stage.show(std::make_unique<Scene>("match"));
    SpyPlayer layla(*dev, scene, "layla", SixVoices);
    const long long id = layla.room->playerId, aid = layla.room->aid;
    const auto speak = [&] {
        if (layla.room->maySpeak())
            dev->host.exchange(
                {{"aid", aid}, {"news", "qelGlobalOnVoiceVolume"}, {"record", {{std::to_string(aid), 50}}}});
    };
    EXPECT_TRUE(playUntil([&] {
        speak();
        return layla.games == 2 || !layla.table->find(id);
    }));
    EXPECT_EQ(layla.games, 2);
}

/// A player in a running spy game who asks for a seat elsewhere.
class SpySeatTest : public SpyMatchTest {
protected:
    SpySeatTest()
    {
        useTable(GAME_GUESS_ID);
        server::Account& friendly = *dev->lobby.logIn("omar");
        ownRoom = dev->lobby.sitDown(friendly, {GAME_GUESS_ID, server::kGuessHall, 500})->roomId;
    }

    /// The number of the player's room before and after the request, and the gold that the change has cost.
    struct Change {
        long long before, after, paid;
    };
    Change ask(int request, const json& fields, bool isCutOff)
    {
        logInAs("layla", GAME_SPY_ID);
        server::Account& layla = account();
        GameUser room(layla.playerId, layla.aid, layla.sessionId);
        room.setRoomInfo(
            fieldOf(ServerTest::ask(ACT_GET_PLAYER_BASE_CODE, {{"hid", SixWriters}, {"ante", 200}}), "room"));
        room.line->onConnected([&room] { room.logIn(false); });
        room.line->connect("127.0.0.1", dev->lobby.gamePort);
        const std::shared_ptr<server::Table> table = layla.table.lock();
        EXPECT_TRUE(playUntil([&] { return table->hasBegun() && !table->hasJustBegun(); }));
        if (isCutOff)
            room.line->close();
        advance(1);
        const long long gold = layla.gold;
        const json reply = ServerTest::ask(request, fields);
        room.line->close();
        playUntil([&] { return !table->hasBegun() || table->isDone(); }); // until the old game can cost nothing more
        const Change change{table->roomId, toInteger(fieldOf(reply, "room"), "room_id"), gold - layla.gold};
        dev->lobby.standUp(layla);
        return change;
    }

    long long ownRoom = 0;
};

/// Players give up a spy game without a farewell, by asking for a seat elsewhere while their line is connected.
TEST_F(SpySeatTest, WhoHasGivenUpPaysOnceAndSitsDownAnywhere)
{
    const std::tuple<const char*, int, json> ways[] = {
        {"the same hall", ACT_GET_PLAYER_BASE_CODE, {{"hid", SixWriters}, {"ante", 200}}},
        {"another hall", ACT_GET_PLAYER_BASE_CODE, {{"hid", EightWriters}, {"ante", 200}}},
        {"any spy room", Requests::kPlayAnywhere, json::object()},
        {"Ludo", ACT_GET_PLAYER_BASE_CODE, {{"hid", 1}, {"ante", 100}}},
        {"a drawing room", ACT_LOGIN_CODE, {{"accName", "layla"}, {"gameId", GAME_GUESS_ID}}},
        {"a friend's", ACT_LOGIN_CODE, {{"accName", "layla"}, {"gameId", GAME_GUESS_ID}, {"roomId", ownRoom}}},
        {"by its number", ACT_JOIN_PRIVATE_ROOM_CODE, {{"roomId", ownRoom}}},
    };
    for (const auto& [way, request, fields] : ways) {
        const Change change = ask(request, fields, false);
        EXPECT_GT(change.after, 0) << way;
        EXPECT_NE(change.after, change.before) << way;
        EXPECT_EQ(change.paid, 200) << way;
    }
}

TEST_F(SpySeatTest, WhoWasCutOffIsLedBack)
{
    const json hall{{"hid", SixWriters}, {"ante", 200}}, drawing{{"accName", "layla"}, {"gameId", GAME_GUESS_ID}};
    for (const auto& [request, fields] : {std::pair(ACT_GET_PLAYER_BASE_CODE, hall), {ACT_LOGIN_CODE, drawing}}) {
        const Change change = ask(request, fields, true);
        EXPECT_EQ(change.after, change.before) << request;
    }
}

class SpyMatchesTest : public SpyMatchTest, public testing::WithParamInterface<int> {};

/// Plays two games in each kind of room, or as many as the variable MATCHES says.
TEST_P(SpyMatchesTest, EndWithAResultOnWhichAllAgree)
{
    const char* matches = getenv("MATCHES");
    const int games = matches ? atoi(matches) : 2;
    Scene& scene = *stage.show(std::make_unique<Scene>("match"));
    dev->lobby.isStrange = true;
    std::vector<std::unique_ptr<SpyPlayer>> people;
    for (const char* name : {"layla", "omar", "nur"})
        people.push_back(std::make_unique<SpyPlayer>(*dev, scene, name, GetParam()));
    const bool ended = playUntil([&] {
        dev->trouble.breakAfterSent = Random::whole(1, 400) == 1 ? 0 : server::Trouble::kNever;
        for (const auto& person : people)
            person->act();
        return people[0]->games >= games;
    });
    EXPECT_TRUE(ended);
    for (const auto& person : people)
        EXPECT_EQ(person->problems, "");
    EXPECT_EQ(people[0]->table->refusals(), 0);
}

INSTANTIATE_TEST_SUITE_P(Rooms, SpyMatchesTest, testing::Values(SixWriters, EightWriters, SixVoices, EightVoices));

} // namespace

} // namespace spy
