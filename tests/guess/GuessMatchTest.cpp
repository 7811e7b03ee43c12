#include "app/product/guess/model/GameUser.h"
#include "engine/base/Random.h"
#include "server/tables/GuessTable.h"
#include "support/ServerTest.h"

#include <set>

namespace guess {

namespace {

/// A player without a scene, who draws and guesses at random.
class GuessPlayer {
public:
    GuessPlayer(const json& login, int port)
        : room(std::make_shared<GameUser>(toInteger(fieldOf(login, "player"), "playerId"),
                                          toInteger(fieldOf(login, "account"), "aid"), toText(login, "sessionId")))
    {
        room->setRoomInfo(fieldOf(login, "room"));
        room->pencil.setArea({580, 676});
        room->line->onConnected([this] {
            room->stopPlaying();
            room->line->send(1, {room->sessionId, room->room_id, room->playerId, room->aid, "en", 0});
        });
        room->line->connect("127.0.0.1", port);
    }

    void play(const server::GuessTable& table, const std::string& word)
    {
        if (room->getPhase() == Phase::Choosing && room->isDrawer() && !room->offer.words.empty() && chance(20))
            room->chooseWord(room->offer.words[size_t(Random::whole(0, 3))]);
        if (room->getPhase() == Phase::Drawing)
            room->isDrawer() ? draw() : guess(word);
        if (++steps_ % 5 == 0)
            room->sendStrokes();
        if (room->getPhase() == Phase::Showing && room->picture == table.picture())
            agreed = true;
    }

    const std::shared_ptr<GameUser> room;
    /// Whether this client has had the same picture as the server at some moment since the drawing ended.
    bool agreed = false;

private:
    static bool chance(int times) { return Random::whole(1, times) == 1; }

    void draw()
    {
        Pencil& pencil = room->pencil;
        pencil.moveTo({float(Random::whole(0, 580)), float(Random::whole(0, 676))});
        if (chance(6))
            pencil.lift();
        if (chance(30))
            pencil.changePage(Random::whole(1, 10));
        if (chance(100))
            pencil.clear();
        if (chance(20))
            pencil.isErasing() ? pencil.takePen(1) : pencil.takeEraser(1);
        if (chance(15))
            room->undo();
        if (chance(25))
            room->redo();
    }
    void guess(const std::string& word)
    {
        if (chance(400))
            room->ask(Guess{chance(3) ? word : "a worm?"});
    }

    int steps_ = 0;
};

class GuessMatchTest : public ServerTest {
protected:
    GuessMatchTest()
    {
        useTable(GAME_GUESS_ID);
        logInAs("judge", GAME_LUDO_ID);
    }

    std::unique_ptr<GuessPlayer> join(const std::string& name)
    {
        const json login = ask(ACT_LOGIN_CODE, {{"accName", name}, {"password", "any"}, {"gameId", GAME_GUESS_ID}});
        table = std::dynamic_pointer_cast<server::GuessTable>(
            dev->lobby.findTable(toInteger(fieldOf(login, "room"), "room_id")));
        return std::make_unique<GuessPlayer>(login, int(toInteger(fieldOf(login, "gameServer"), "port")));
    }
    void playUntil(const std::function<bool()>& condition, double longest = 3600)
    {
        for (const double start = stage.time(); !condition() && stage.time() < start + longest && !HasFailure();)
            stage.advance(0.1f);
        EXPECT_TRUE(condition()) << "after " << longest << " seconds";
    }

    std::shared_ptr<server::GuessTable> table;
};

TEST_F(GuessMatchTest, WhoLooksOnHasASeatOnceTheGameIsOver)
{
    const auto mia = join("mia");
    playUntil([&] { return table->stage() != Phase::Waiting; });
    const auto omar = join("omar");
    playUntil([&] { return omar->room->getViewerInfo(omar->room->playerId) != nullptr; });
    EXPECT_FALSE(omar->room->getSeatedMe());
    playUntil([&] { return table->gamesPlayed() == 1; });
    playUntil([&] { return omar->room->getSeatedMe() != nullptr; }, 2);
}

TEST_F(GuessMatchTest, WhoHasClosedTheClientWhileLookingOnPaysForNoGame)
{
    const auto mia = join("mia");
    playUntil([&] { return table->stage() != Phase::Waiting; });
    const auto omar = join("omar");
    const long long id = omar->room->playerId;
    const server::Account& account = *dev->lobby.findSession(omar->room->sessionId);
    const long long gold = account.gold;
    playUntil([&] { return omar->room->getViewerInfo(id) != nullptr; });
    omar->room->line->close();
    playUntil([&] {
        mia->room->ask(Guess{"a worm?"}); // so that mia counts as awake
        return table->gamesPlayed() == 3; // omar is removed after the second game, and the others play on
    });
    EXPECT_EQ(account.gold, gold);
}

/// Several players who all send guesses, so that nobody counts as asleep.
class GuessCrowdTest : public GuessMatchTest {
protected:
    void joinAll(const std::vector<const char*>& names)
    {
        for (const char* name : names)
            players.push_back(join(name));
    }
    void playWhile(const std::function<bool()>& isUnderWay)
    {
        playUntil([&] {
            for (const auto& player : players)
                if (player->room->line->isConnected())
                    player->room->ask(Guess{"a worm?"});
            return !isUnderWay();
        });
    }
    void playGame()
    {
        playWhile([&, games = table->gamesPlayed()] { return table->gamesPlayed() == games; });
    }
    void awaitGame()
    {
        playWhile([&] { return table->stage() == Phase::Waiting; });
    }
    int seatOf(const GuessPlayer& player) const
    {
        const auto* found = table->find(player.room->playerId);
        return found ? found->seat : -1;
    }

    std::vector<std::unique_ptr<GuessPlayer>> players;
};

TEST_F(GuessCrowdTest, WhoIsAwayBetweenTwoGamesMissesOneOnly)
{
    joinAll({"mia", "layla", "huda", "sara", "zain", "omar"});
    const GuessPlayer& omar = *players.back();
    playGame();
    omar.room->line->pause();
    const auto late = join("late");
    EXPECT_EQ(seatOf(*late), 0);
    awaitGame();
    EXPECT_GT(seatOf(*late), 0);
    EXPECT_EQ(seatOf(omar), 0);
    late->room->line->close();
    players[0]->room->line->close();
    omar.room->line->reconnect();
    playGame();
    awaitGame();
    EXPECT_GT(seatOf(omar), 0) << "the player had nothing to do";
}

TEST_F(GuessCrowdTest, WhoSitsDownAsSomebodyIsRemovedHoldsUpNoGame)
{
    dev->lobby.sendsGuests = false;
    joinAll({"mia", "layla", "huda", "sara"});
    const auto sleeper = join("omar");
    playGame();
    advance(13);
    ASSERT_TRUE(dev->lobby.sitDown(*dev->lobby.logIn("late"), *table)); // the newcomer is slow to connect
    playUntil([&] { return table->stage() != Phase::Waiting; }, 60);
    EXPECT_EQ(seatOf(*sleeper), -1);
}

TEST_F(GuessCrowdTest, NoGameBeginsWithThree)
{
    dev->lobby.sendsGuests = false;
    joinAll({"mia", "layla", "huda", "sara"});
    awaitGame();
    const auto omar = join("omar");
    playUntil([&] { return omar->room->getViewerInfo(omar->room->playerId) != nullptr; });
    omar->room->line->pause();
    playGame();
    table->leave(*table->find(players[0]->room->playerId));
    advance(60);
    EXPECT_EQ(table->stage(), Phase::Waiting);
    omar->room->line->reconnect();
    awaitGame();
    EXPECT_GT(seatOf(*omar), 0);
}

TEST_F(GuessMatchTest, NobodyHearsTheWordFromWhoHasGuessedIt)
{
    std::vector<std::unique_ptr<GuessPlayer>> players;
    players.push_back(join("layla"));
    players.push_back(join("omar"));
    playUntil([&] {
        if (players[0]->room->isDrawer() && players[0]->room->getPhase() == Phase::Choosing)
            players[0]->play(*table, "");
        return players[0]->room->isDrawer() && players[0]->room->getPhase() == Phase::Drawing;
    });
    GameUser& omar = *players[1]->room;
    const std::string word = table->wordFor(omar.playerId);
    omar.ask(Guess{"is it a " + word + "?"});
    playUntil([&] { return omar.getSeatedMe()->sum_score > 0; }, 5);
    std::string judged;
    omar.registerViewCallback(JudgeLine::command, [&](const json& data) { judged = data.dump(); });
    omar.ask(Guess{"the " + word + " was easy"});
    playUntil([&] { return judged.find("only you can read it") != std::string::npos; }, 5);
    omar.ask(Guess{"who is next?"});
    const std::vector<ChatMessage>& heard = players[0]->room->chatList;
    const auto isFromOmar = [&](const ChatMessage& line) { return line.playerId == omar.playerId; };
    playUntil([&] { return std::any_of(heard.begin(), heard.end(), isFromOmar); }, 5);
    EXPECT_EQ(std::find_if(heard.begin(), heard.end(), isFromOmar)->message, "who is next?");
}

TEST_F(GuessMatchTest, WhoOnlyLooksOnHearsOnceThatTheyAreRight)
{
    const auto mia = join("mia");
    playUntil([&] { return table->stage() != Phase::Waiting; });
    const auto omar = join("omar");
    playUntil([&] { return omar->room->getViewerInfo(omar->room->playerId) && table->stage() == Phase::Drawing; });
    std::vector<std::string> heard;
    omar->room->registerViewCallback(Answer::command, [&, id = omar->room->playerId](const json& data) {
        if (data[0] == id)
            heard.push_back("right");
    });
    omar->room->registerViewCallback(JudgeLine::command, [&](const json& data) {
        if (data.dump().find("only you can read it") != std::string::npos)
            heard.push_back("withheld");
    });
    const std::string word = table->wordFor(omar->room->playerId);
    for (const size_t times : {1, 2}) {
        omar->room->ask(Guess{word});
        playUntil([&] { return heard.size() == times; }, 1);
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"right", "withheld"}));
    const std::vector<ChatMessage>& others = mia->room->chatList;
    EXPECT_TRUE(std::none_of(others.begin(), others.end(), [&](const auto& line) { return line.message == word; }));
}

TEST_F(GuessMatchTest, WhoComesLateHearsWhoIsAway)
{
    const auto layla = join("layla");
    const auto omar = join("omar");
    playUntil([&] { return table->stage() == Phase::Choosing; });
    const long long away = omar->room->playerId;
    omar->room->line->close();
    playUntil([&] { return layla->room->isAway(away); }, 5);
    const auto late = join("late");
    playUntil([&] { return late->room->isAway(away); }, 5);
    EXPECT_FALSE(late->room->isAway(layla->room->playerId));
}

/// Compares the server's points with those of the rules, even when players leave after they have guessed the word.
TEST_F(GuessMatchTest, ThePointsAreThoseOfTheRules)
{
    const auto layla = join("layla");
    const auto omar = join("omar");
    GameUser &room = *layla->room, &guest = *omar->room;
    int answers = 0;
    room.registerViewCallback(Answer::command, [&](const json& data) {
        const auto answer = Entries::read<Answer>(data);
        if (!answer.isRight)
            return;
        const int right = int(room.rightPlayerList.size()), guessers = int(room.roomPlayers.size()) - 1;
        const int drawers = room.getGuessers() == Guessers::All ? 0 : 2 * right;
        const int guesses = right == 1 ? guessers + 2 : guessers + 2 - right;
        EXPECT_EQ(answer.cur_score, answer.playerId == room.operatorId ? drawers : guesses) << data;
        ++answers;
    });
    playUntil([&] {
        if (guest.getPhase() == Phase::Drawing && !guest.isDrawer() && !guest.hasGuessed(guest.playerId) &&
            Random::onceIn(50))
            guest.ask(Guess{table->wordFor(guest.playerId)});
        else if (guest.getPhase() == Phase::Drawing && guest.hasGuessed(guest.playerId) && Random::onceIn(50))
            guest.ask(party::AskLeave{});
        return table->gamesPlayed() > 0;
    });
    EXPECT_GT(answers, 0);
}

/// The player loses more than they have, so the ranking names only what they have paid.
TEST_F(GuessMatchTest, TheRankingTellsWhatTheLastOneHasReallyLost)
{
    const auto mia = join("mia");
    server::Account& account = *dev->lobby.findSession(mia->room->sessionId);
    playUntil([&] { return table->stage() != Phase::Waiting; });
    constexpr long long kLeft = 120;
    account.gold = kLeft;
    std::optional<long long> told;
    mia->room->registerViewCallback(Ranking::command, [&](const json& data) {
        for (const RankRow& row : Entries::read<Ranking>(data).rows)
            if (row.playerId == mia->room->playerId)
                told = row.gold;
    });
    playUntil([&] { return told.has_value(); });
    EXPECT_EQ(told.value_or(0), account.gold - kLeft);
}

TEST_F(GuessMatchTest, EverybodySeesThePictureThatTheServerKnows)
{
    const char* matches = getenv("MATCHES");
    std::vector<std::unique_ptr<GuessPlayer>> players;
    players.push_back(join("layla"));
    players.push_back(join("omar"));
    long long drawer = 0;
    int turns = 0;
    for (int match = matches ? atoi(matches) : 4; match > 0; --match) {
        dev->lobby.isStrange = match % 2;
        const int before = table->gamesPlayed();
        std::map<long long, std::string> words;
        playUntil([&] {
            dev->trouble.breakAfterSent = Random::whole(1, 600) == 1 ? 0 : server::Trouble::kNever;
            if (match == 1 && table->stage() == Phase::Drawing && players.size() == 2)
                players.push_back(join("late"));
            for (const auto& player : players)
                player->play(*table, table->wordFor(player->room->playerId));
            if (table->stage() == Phase::Drawing)
                words[table->drawer()] = table->wordFor(players[0]->room->playerId);
            if (std::exchange(drawer, table->drawer()) != table->drawer()) {
                for (const auto& player : players)
                    if (turns && !std::exchange(player->agreed, false))
                        ADD_FAILURE() << "player " << player->room->playerId << " had another picture in turn "
                                      << turns;
                ++turns;
            }
            return table->gamesPlayed() > before;
        });
        std::set<std::string> different;
        for (const auto& [player, word] : words)
            different.insert(word);
        EXPECT_EQ(different.size(), words.size()) << "a word comes once a game";
        drawer = turns = 0;
        for (const auto& player : players)
            player->agreed = false;
    }
    EXPECT_EQ(table->refusals(), 0);
}

} // namespace

} // namespace guess
