#include "app/product/yahtzee/model/Requests.h"
#include "server/tables/YahtzeeTable.h"
#include "support/Dice.h"
#include "support/ServerTest.h"
#include "support/YahtzeePlayer.h"
#include "support/YahtzeeWay.h"

namespace yahtzee {

namespace {

class YahtzeeMatchTest : public ServerTest {
protected:
    YahtzeeMatchTest()
    {
        useTable(GAME_YAHTZEE_ID);
        logInAs("layla", GAME_YAHTZEE_ID);
    }

    void join(RoomKind kind)
    {
        dev->trouble = {};
        YahtzeeWay::open(account());
        const YahtzeeWay way{kind};
        join(way.request(), way.terms());
    }
    void join(int request, const json& terms)
    {
        const json reply = ask(request, terms);
        ASSERT_TRUE(hasField(reply, "room")) << reply;
        room = std::make_shared<GameUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
        app->gameUser = room;
        room->setRoomInfo(fieldOf(reply, "room"));
        room->line->onConnected([this] {
            room->stopPlaying();
            room->line->send(1, {room->sessionId, room->room_id, room->playerId, room->aid});
        });
        room->line->connect("127.0.0.1", int(toInteger(fieldOf(reply, "gameServer"), "port")));
        table = std::dynamic_pointer_cast<server::YahtzeeTable>(dev->lobby.findTable(room->room_id));
        ASSERT_TRUE(table);
        ASSERT_FALSE(table->referee()) << "not a new match";
    }
    template <class Condition> bool playUntil(Condition condition)
    {
        constexpr double kLongest = 3 * 3600;
        for (const double start = stage.time(); !condition() && stage.time() < start + kLongest && !HasFailure();)
            stage.advance(0.1f);
        return condition();
    }

    void compare()
    {
        for (const Referee::Player& side : table->referee()->getPlayers()) {
            const PlayerInfo* player = room->getPlayerInfo(side.playerId);
            ASSERT_TRUE(player);
            if (room->getKind() == RoomKind::Challenge && !player->isMine())
                continue; // the friend plays later
            EXPECT_EQ(player->sheet.boxes, side.sheet.boxes);
            EXPECT_EQ(player->sheet.extras, side.sheet.extras);
            EXPECT_EQ(player->sheet.total, side.sheet.total);
        }
    }
    void disturb() { dev->trouble.breakAfterSent = Random::whole(1, 400) == 1 ? 0 : server::Trouble::kNever; }

    std::shared_ptr<GameUser> room;
    std::shared_ptr<server::YahtzeeTable> table;
};

class YahtzeeMatchesTest : public YahtzeeMatchTest, public testing::WithParamInterface<RoomKind> {};

/// Plays two matches of each kind, or as many as the variable MATCHES says.
TEST_P(YahtzeeMatchesTest, EndWithTheServersSheetsOverABadLine)
{
    const char* matches = getenv("MATCHES");
    const ::Dice dice;
    for (int match = matches ? atoi(matches) : 2; match > 0; --match) {
        dev->lobby.isStrange = match % 2;
        ASSERT_NO_FATAL_FAILURE(join(GetParam()));
        YahtzeePlayer player(*room);
        ASSERT_TRUE(playUntil([&] {
            disturb();
            player.act();
            return room->result.has_value();
        }));
        compare();
        EXPECT_EQ(room->getKind(), GetParam());
        EXPECT_EQ(room->result->winnerId, table->referee()->getWinner());
        EXPECT_TRUE(table->referee()->find(room->playerId)->sheet.isFull());
        EXPECT_EQ(table->refusals(), 0);
    }
}

INSTANTIATE_TEST_SUITE_P(Ways, YahtzeeMatchesTest,
                         testing::Values(RoomKind::Stage, RoomKind::Friends, RoomKind::Challenge, RoomKind::Answer,
                                         RoomKind::Ranked),
                         [](const auto& kind) { return YahtzeeWay{kind.param}.name(); });

/// Each friend plays alone, the second one against the record of the first.
TEST_F(YahtzeeMatchTest, AChallengeWaitsForTheFriend)
{
    const ::Dice dice;
    const auto play = [this](int request, const json& terms) {
        ASSERT_NO_FATAL_FAILURE(join(request, terms));
        YahtzeePlayer player(*room);
        ASSERT_TRUE(playUntil([&] {
            player.act();
            return room->result.has_value();
        }));
    };
    const long long layla = app->userData->playerId, gold = account().gold;
    logInAs("omar", GAME_YAHTZEE_ID);
    const long long omar = app->userData->playerId;
    logInAs("layla", GAME_YAHTZEE_ID);
    play(yahtzee::Requests::kChallenge, {{"opponentId", omar}});
    EXPECT_EQ(room->result->winnerId, -1) << "the player has not played yet";
    EXPECT_EQ(account().gold, gold - 200);
    EXPECT_EQ(ask(yahtzee::Requests::kChallenge, {{"opponentId", omar}})["code"], 500) << "one at a time";

    logInAs("omar", GAME_YAHTZEE_ID);
    const json challenge = ask(yahtzee::Requests::kGetChallenges)["challenge_list"].back();
    EXPECT_EQ(challenge["playerId"], layla);
    play(yahtzee::Requests::kAcceptChallenge, {{"cid", challenge["id"]}});
    compare();

    const json record = ask(yahtzee::Requests::kGetChallengeRecords)["data"].front();
    const json replay = ask(yahtzee::Requests::kGetReplay, {{"cid", record["id"]}});
    EXPECT_EQ(replay["room"]["winnerPlayerId"], room->result->winnerId);
    for (const char* side : {"player1", "player2"}) {
        const json& log = replay[side]["playLog"];
        ASSERT_EQ(log.size(), 13u) << side;
        EXPECT_EQ(log.back()[2], room->getPlayerInfo(replay[side]["playerId"])->sheet.total) << side;
    }
}

} // namespace

} // namespace yahtzee
