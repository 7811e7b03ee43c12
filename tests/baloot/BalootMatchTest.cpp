#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/model/Questions.h"
#include "engine/base/Random.h"
#include "server/tables/BalootTable.h"
#include "support/ServerTest.h"

namespace baloot {

namespace {

/// A player who bids and plays at random, and knows only what the room knows.
class BalootPlayer {
public:
    BalootPlayer(GameUser& room, Node& scene) : room_(room)
    {
        room.listen<BidMenu>(scene, [this](const BidMenu& menu) { room_.answer(AskBid{choose(menu.offers)}); });
        room.listen<SuitMenu>(scene, [this](const SuitMenu& menu) { room_.answer(AskSuit{choose(menu.suits)}); });
        room.listen<DoubleMenu>(scene, [this](const DoubleMenu& menu) {
            const bool hasModes = !room_.isSun() && menu.level % 2 == 0;
            room_.answer(Random::whole(0, 2) ? AskDouble{} : AskDouble{menu.level, hasModes ? Random::whole(1, 2) : 0});
        });
        room.listen<ProjectMenu>(
            scene, [this](const ProjectMenu& menu) { room_.ask(AskProjects{bestOf(menu.projects, room_.isSun())}); });
        room.listen<PlayTurn>(scene, [this](const PlayTurn& turn) {
            const Cards cards = turn.playable.of(room_.getMyInfo()->hand_cards);
            ASSERT_FALSE(cards.empty());
            notify(onOwnTurn);
            room_.answer(AskCard{cards[size_t(Random::whole(0, int(cards.size()) - 1))]});
        });
    }

    std::function<void()> onOwnTurn;

private:
    static int choose(const std::vector<int>& flags)
    {
        for (;;)
            if (const int choice = Random::whole(0, int(flags.size()) - 1); flags[size_t(choice)])
                return choice + 1;
    }

    GameUser& room_;
};

class BalootMatchTest : public ServerTest {
protected:
    BalootMatchTest()
    {
        useTable(GAME_BALOOT_ID);
        logInAs("layla", GAME_BALOOT_ID);
    }

    void join(int hid = 20)
    {
        dev->trouble = {};
        const json reply = ask(ACT_GET_PLAYER_BASE_CODE, {{"hid", hid}, {"ante", 500}});
        room = std::make_shared<GameUser>(app->userData->playerId, app->userData->aid, app->userData->sessionId);
        app->gameUser = room;
        room->setRoomInfo(fieldOf(reply, "room"));
        room->line->onConnected([this] {
            room->stopPlaying();
            room->line->send(1, {room->sessionId, room->room_id, room->playerId, room->aid, 0});
        });
        room->line->connect("127.0.0.1", int(toInteger(fieldOf(reply, "gameServer"), "port")));
        table = std::dynamic_pointer_cast<server::BalootTable>(dev->lobby.findTable(room->room_id));
        ASSERT_TRUE(table);
    }
    template <class Condition> bool playUntil(Condition condition)
    {
        constexpr double kLongest = 6 * 3600;
        for (const double start = stage.time(); !condition() && stage.time() < start + kLongest && !HasFailure();)
            stage.advance(0.1f);
        return condition();
    }
    void compare()
    {
        const Referee& referee = table->referee();
        EXPECT_EQ(room->getTrumps().suit, referee.getContract().trumps);
        EXPECT_EQ(room->level, referee.getContract().level);
        EXPECT_EQ(room->scoresBefore.us.all, referee.getScores()[size_t(Referee::teamOf(room->getMyInfo()->seatId))]);
        EXPECT_EQ(room->tableCards.size(), referee.getTrick().size());
        for (const auto& [id, seated] : room->roomPlayers) {
            const PlayerInfo& player = *room->getPlayerInfo(id);
            Cards hand = referee.getPlayer(player.seatId).hand;
            sortHand(hand, room->getTrumps());
            EXPECT_EQ(player.hand_cards, player.isMine() ? hand : Cards(hand.size(), 0));
            EXPECT_EQ(player.tricks, referee.getPlayer(player.seatId).tricks);
        }
    }

    std::shared_ptr<GameUser> room;
    std::shared_ptr<server::BalootTable> table;
};

TEST_F(BalootMatchTest, GamesEndWithAResultOverABadLine)
{
    const char* matches = getenv("MATCHES");
    for (int match = matches ? atoi(matches) : 4; match > 0; --match) {
        dev->lobby.isStrange = match % 2;
        ASSERT_NO_FATAL_FAILURE(join());
        BalootPlayer player(*room, *stage.show(std::make_unique<Scene>("match")));
        player.onOwnTurn = [this] { compare(); };
        const long long gold = account().gold;
        ASSERT_TRUE(playUntil([&] {
            dev->trouble.breakAfterSent = Random::whole(1, 400) == 1 ? 0 : server::Trouble::kNever;
            return room->isOver();
        }));
        const GameResult& result = *room->getResultData;
        EXPECT_EQ(result.us.players.size() + result.them.players.size(), 4u);
        EXPECT_EQ(result.win == GameResult::Won, result.us.score > result.them.score);
        EXPECT_GE(std::max(result.us.score, result.them.score), Referee::kGoal);
        EXPECT_EQ(account().gold - gold, result.win == GameResult::Won ? 500 : -500);
        EXPECT_EQ(table->refusals(), 0);
        room->line->close();
    }
}

/// A player who gives up loses the stake, even if the partner wins without them.
TEST_F(BalootMatchTest, TheResultTellsThatWhoHasLeftHasLostTheStake)
{
    server::Account& omar = *dev->lobby.logIn("omar");
    for (bool hasWon = false; !hasWon;) {
        ASSERT_NO_FATAL_FAILURE(join());
        ASSERT_TRUE(dev->lobby.sitDown(omar, *table));
        ASSERT_TRUE(playUntil([this] { return table->hasBegun(); }));
        dev->lobby.standUp(omar);
        ASSERT_TRUE(playUntil([this] { return room->isOver(); }));
        const GameResult& result = *room->getResultData;
        hasWon = result.win == GameResult::Won;
        for (const ResultPlayer& player : result.us.players)
            EXPECT_EQ(player.gold, hasWon && player.playerId != omar.playerId ? 500 : -500);
    }
}

} // namespace

} // namespace baloot
