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

/// His client only goes. Who has lost his line has not given up.
TEST_F(SpyMatchTest, WhoHasGivenUpFindsAnotherSeatAndWhoWasCutOffHisOwn)
{
    useTable(GAME_GUESS_ID);
    const json hall{{"hid", SixWriters}, {"ante", 200}}, drawing{{"accName", "layla"}, {"gameId", GAME_GUESS_ID}};
    for (const auto& [request, fields] : {std::pair(ACT_GET_PLAYER_BASE_CODE, hall), {ACT_LOGIN_CODE, drawing}})
        for (const bool isCutOff : {false, true}) {
            logInAs("layla", GAME_SPY_ID);
            server::Account& layla = account();
            GameUser room(layla.playerId, layla.aid, layla.sessionId);
            room.setRoomInfo(fieldOf(ask(ACT_GET_PLAYER_BASE_CODE, hall), "room"));
            room.line->onConnected([&room] { room.logIn(false); });
            room.line->connect("127.0.0.1", dev->lobby.gamePort);
            const std::shared_ptr<server::Table> table = layla.table.lock();
            ASSERT_TRUE(playUntil([&] { return table->hasBegun() && !table->hasJustBegun(); }));
            if (isCutOff)
                room.line->close();
            advance(1);
            const json reply = ask(request, fields);
            EXPECT_EQ(toInteger(fieldOf(reply, "room"), "room_id") == table->roomId, isCutOff) << request;
            room.line->close();
            dev->lobby.standUp(layla);
        }
}

class SpyMatchesTest : public SpyMatchTest, public testing::WithParamInterface<int> {};

/// Over a line that breaks now and then in the middle of a message, and against a server with a stranger's manners.
/// MATCHES says how many, one after the other.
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
