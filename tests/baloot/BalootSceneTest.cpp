#include "app/product/baloot/BalootEntries.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/views/race/Standings.h"
#include "app/product/baloot/views/result/GameResultView.h"
#include "app/utils/common/Formats.h"
#include "app/utils/views/match/PrivateRoomTip.h"
#include "engine/nodes/Label.h"
#include "server/lobby/Halls.h"
#include "server/tables/BalootTable.h"
#include "support/BalootFinger.h"
#include "support/ServerTest.h"

namespace baloot {

namespace {

class BalootSceneTest : public ServerTest {
protected:
    BalootSceneTest()
    {
        useTable(GAME_BALOOT_ID);
        Views::replace("app.product.Hall", [](const GameEntryArgs&) { return std::make_unique<ViewBase>("hall"); });
        logInAs("layla", GAME_BALOOT_ID);
        app->userData->setLanguage("en");
    }

    void enter(int hid = 20)
    {
        dev->trouble = {};
        app->enterScene("Hall");
        advance(0);
        HttpRpcCode::rpcJoinRoom(hid, 500, 1, std::nullopt);
        ASSERT_TRUE(wait([&] { return game() != nullptr; }));
        table = std::dynamic_pointer_cast<server::BalootTable>(dev->lobby.findTable(game()->room().room_id));
        ASSERT_TRUE(table);
    }
    std::shared_ptr<GameUser> join(server::Account& account)
    {
        EXPECT_TRUE(dev->lobby.sitDown(account, *table));
        auto guest = std::make_shared<GameUser>(account.playerId, account.aid, account.sessionId);
        guest->line->onConnected([&account, &guest = *guest, roomId = table->roomId] {
            guest.line->send(1, {account.sessionId, roomId, account.playerId, account.aid, 0});
        });
        guest->line->connect("127.0.0.1", dev->lobby.gamePort);
        return guest;
    }
    static BalootGameScene* game() { return dynamic_cast<BalootGameScene*>(AppBase::getRunningScene()); }
    static const Node* resultView() { return BalootFinger::viewOf<GameResultView>(*game()); }

    void checkTable()
    {
        const GameUser& room = game()->room();
        for (const auto& [viewSeat, player] : room.getRoomPlayers()) {
            Cards shown;
            for (Node* child : game()->find("cards_cont" + std::to_string(viewSeat))->children())
                if (auto* card = dynamic_cast<CardNode*>(child))
                    shown.push_back(card->card());
            ASSERT_EQ(shown, player->hand_cards) << "seat " << viewSeat;
        }
    }

    std::shared_ptr<server::BalootTable> table;
    BalootFinger finger;
};

TEST_F(BalootSceneTest, PlaysToTheResultOverABadLine)
{
    const char* matches = getenv("MATCHES");
    for (int count = matches ? atoi(matches) : 1; count > 0 && !HasFatalFailure(); --count) {
        dev->lobby.isStrange = true;
        ASSERT_NO_FATAL_FAILURE(enter());
        constexpr double kLongest = 6 * 3600;
        const double start = stage.time();
        while (!resultView() && messages().empty() && stage.time() < start + kLongest && !HasFailure()) {
            dev->trouble.breakAfterSent = Random::whole(1, 3000) == 1 ? 0 : server::Trouble::kNever;
            stage.advance(0.05f);
            checkTable();
            if (const auto touch = finger.next(*game()))
                tap(*touch);
        }
        ASSERT_TRUE(resultView()) << "no result after " << stage.time() - start << " s";
        // A strange server may repeat whose turn it is while the card is on its way. Then it can be played twice.
        EXPECT_LE(table->refusals(), 1);
    }
}

TEST_F(BalootSceneTest, WhoGivesUpASearchAndComesBackIsAtTheTable)
{
    app->enterScene("Hall");
    advance(0);
    HttpRpcCode::rpcJoinRoom(20, 500, 1, std::nullopt);
    ASSERT_TRUE(wait([] { return app->gameUser && app->gameUser->roomPlayers.size() == 1; }));
    const auto table = dev->lobby.findTable(app->gameUser->room_id);
    server::Account& omar = *dev->lobby.logIn("omar");
    const auto isSeen = [&] { return app->gameUser->getPlayerInfo(omar.playerId) != nullptr; };
    ASSERT_TRUE(dev->lobby.sitDown(omar, *table));
    ASSERT_TRUE(wait(isSeen));
    table->leave(*table->find(omar.playerId));
    EXPECT_TRUE(wait([&] { return !isSeen(); }));
    ASSERT_TRUE(dev->lobby.sitDown(omar, *table));
    ASSERT_TRUE(wait([] { return game() != nullptr; }));
    advance(3);
    EXPECT_TRUE(game()->seatOf(omar.playerId));
}

/// The friend doesn't play, so the server plays for them.
TEST_F(BalootSceneTest, AFriendJoinsThePrivateTable)
{
    ASSERT_NO_FATAL_FAILURE(enter(kPrivateHall));
    ASSERT_TRUE(wait([] { return BalootFinger::viewOf<PrivateRoomTip>(*game()) != nullptr; }))
        << "the number to tell the friend";
    ASSERT_TRUE(wait([] { return game()->room().roomPlayers.size() == 2; })) << "a stranger is faster";
    server::Account& account = *dev->lobby.logIn("omar");
    const std::shared_ptr<GameUser> guest = join(account);
    ASSERT_TRUE(wait([&] { return game()->seatOf(account.playerId) && table->hasBegun(); }));
    EXPECT_EQ(game()->seatOf(account.playerId)->viewSeat, 3) << "they play together";
    const double start = stage.time();
    while (!(resultView() && guest->isOver()) && stage.time() < start + 6 * 3600 && !HasFailure()) {
        stage.advance(0.05f);
        if (const auto touch = finger.next(*game()))
            tap(*touch);
    }
    ASSERT_TRUE(guest->isOver());
    EXPECT_EQ(guest->getResultData->us.score + guest->getResultData->them.score,
              game()->room().getResultData->us.score + game()->room().getResultData->them.score);
    EXPECT_EQ(table->refusals(), 0);
}

TEST_F(BalootSceneTest, WhoComesLastIsSeenThoughTheLineIsSlow)
{
    ASSERT_NO_FATAL_FAILURE(enter(kPrivateHall));
    ASSERT_TRUE(wait([this] { return table->players().size() == 3; }));
    server::Account& omar = *dev->lobby.logIn("omar");
    ASSERT_TRUE(dev->lobby.sitDown(omar, *table));
    ASSERT_TRUE(wait([this] { return table->hasBegun(); }));
    advance(3);
    EXPECT_TRUE(game()->seatOf(omar.playerId));
}

TEST_F(BalootSceneTest, WhoTakesTheLastSeatOfAPrivateTableReadsTheEntryFeeBeforeItIsPaid)
{
    const long long gold = account().gold;
    const auto own = dev->lobby.sitDown(*dev->lobby.logIn("omar"), {GAME_BALOOT_ID, kPrivateHall, 500, 1});
    for (const char* friendly : {"mia", "noor"})
        ASSERT_TRUE(dev->lobby.sitDown(*dev->lobby.logIn(friendly), *own));
    app->enterScene("Hall");
    advance(0);
    HttpRpcCode::rpcJoinPrivateRoom(own->roomId, nullptr);
    ASSERT_TRUE(wait([] { return game() && game()->room().roomPlayers.size() == 4; }));
    const Node* notice = BalootFinger::viewOf<PrivateRoomTip>(*game());
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->find<Label>("text_msg")->text(), entryFee(500));
    EXPECT_EQ(account().gold, gold);
    EXPECT_TRUE(wait([] { return !BalootFinger::viewOf<PrivateRoomTip>(*game()); }));
}

TEST_F(BalootSceneTest, TwoFriendsLeaveAtBadMoments)
{
    ASSERT_NO_FATAL_FAILURE(enter(kPrivateHall));
    server::Account& omar = *dev->lobby.logIn("omar");
    const std::shared_ptr<GameUser> guest = join(omar);
    bool hasBeenAway = false, hasGuestLeft = false;
    size_t mostOnTable = 0;
    for (const double start = stage.time(); !resultView() && stage.time() < start + 6 * 3600 && !HasFailure();) {
        stage.advance(0.05f);
        if (!hasBeenAway && game()->room().awaits<AskCard>()) {
            hasBeenAway = true;
            goAway(15);
            ASSERT_TRUE(wait([] { return game() && game()->find("cards_cont1"); }));
        }
        if (hasBeenAway && !hasGuestLeft && table->referee().getTrick().size() == 1) {
            hasGuestLeft = true;
            guest->ask(AskLeave{});
        }
        if (table->find(omar.playerId) == nullptr)
            mostOnTable = std::max(mostOnTable, game()->find("deskCont")->childCount());
        checkTable();
        if (const auto touch = finger.next(*game()))
            tap(*touch);
    }
    ASSERT_TRUE(resultView());
    EXPECT_EQ(mostOnTable, 4u) << "the server plays for who has gone";
    EXPECT_TRUE(game()->room().getPlayerInfo(omar.playerId)->hasLeft);
    EXPECT_EQ(table->refusals(), 0);
}

TEST_F(BalootSceneTest, ATournamentEndsWithItsRankingAndThePrize)
{
    dev->lobby.tournaments = server::Lobby::kShortTournaments;
    dev->lobby.champions.clear();
    app->enterScene("Hall");
    advance(0);
    account().tournament = dev->lobby.nextTournament() - 1;
    const json gameServer{{"url", "127.0.0.1"}, {"port", dev->lobby.gamePort}, {"hid", server::kTournamentHall}};
    app->userData->of<baloot::Account>().setMatchInfo({{"match_id", account().tournament}, {"gameServer", gameServer}});
    enterTournament();
    ASSERT_TRUE(wait([&] { return game() != nullptr; }));
    EXPECT_EQ(game()->name(), "BalootRaceGameScene");
    const auto ranking = [] { return BalootFinger::viewOf<Standings>(*game()); };
    ASSERT_TRUE(wait([] { return game()->find("bg_2") != nullptr; }));
    tap(game()->find("bg_2"));
    ASSERT_TRUE(wait([&] { return ranking() != nullptr; }));
    const auto place = [] { return game()->find("bg_2")->find<Label>("ttf")->text(); };
    EXPECT_TRUE(wait([&] { return place() != "-"; })) << "the bar shows the rank as well";
    advance(0.5f);
    tap(ranking()->find("btn_close"));
    advance(0.5f);
    constexpr int kMoreThanAnybody = 1000, kFirstPrize = 50000;
    dev->lobby.played.at(account().tournament).addScore(account().playerId, kMoreThanAnybody);
    const long long gold = account().gold;
    const double start = stage.time();
    bool hasComeBack = false;
    while (!ranking() && messages().empty() && stage.time() < start + 7200 && !HasFailure()) {
        stage.advance(0.05f);
        if (game()->room().round == 2 && !std::exchange(hasComeBack, true)) {
            app->enterScene("Hall");
            enterTournament();
            ASSERT_TRUE(wait([] { return game() && game()->room().round == 2; }));
            EXPECT_TRUE(wait([&] { return place() == "1/28"; })) << place();
        }
        checkTable();
        if (const auto touch = finger.next(*game()))
            tap(*touch);
    }
    ASSERT_TRUE(ranking());
    EXPECT_EQ(game()->room().round, 4);
    EXPECT_GT(ranking()->find("list")->childCount(), 4u);
    EXPECT_EQ(ranking()->find<Label>("title_ttf")->text(), "Congrats! \u200e50 K Gold");
    EXPECT_EQ(dev->lobby.champions.front().second, account().tournamentScore) << "the partner may have the same score";
    advance(2);
    tap(ranking()->find("btn_sure"));
    advance(0.6f);
    ASSERT_TRUE(ranking()->find("list")->visibleOnStage());
    EXPECT_EQ(app->userData->getGold(), gold) << "the prize flies into the hall's balance";
    tap(ranking()->find("btn_close"));
    advance(0.1f);
    EXPECT_FALSE(game()) << "in the hall";
    EXPECT_EQ(dev->lobby.champions.size(), 3u);
    EXPECT_TRUE(wait([&] { return app->userData->getGold() == gold + kFirstPrize; }));
    HttpRpcCode::updatePlayerInfo();
    EXPECT_TRUE(wait([] { return app->userData->of<baloot::Account>().getMatchInfo("is_enroll") == 0; }))
        << "the tournament is over for the player";
}

} // namespace

} // namespace baloot
