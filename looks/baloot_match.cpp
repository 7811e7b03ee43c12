#include "app/GameIds.h"
#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/product/baloot/model/Account.h"
#include "app/product/baloot/model/GameUser.h"
#include "app/product/baloot/views/guide/BalootGuide.h"
#include "app/product/baloot/views/popup/TableAlert.h"
#include "app/product/baloot/views/result/ShareCard.h"
#include "app/utils/models/UserData.h"
#include "looks/Look.h"
#include "looks/Room.h"

using namespace baloot;

namespace {

struct Face {
    long long id;
    const char* name;
    const char* picture;
};
constexpr Face kFaces[] = {
    {7001, "Noor", "cat"}, {7002, "小明", "lion"}, {7003, "سلمان", "panda"}, {7004, "Sir Reginald 🦄", "fox"}};
constexpr int kTournament = 26;
const Cards kHand{113, 311, 312, 313, 401, 411};

RoomInfo makeRoom(int hid, int phase, const Cards& hand)
{
    RoomInfo info;
    info.room_id = info.entry_id = 204817;
    info.room_type = hid;
    info.room_state = phase;
    info.room_gold = 2000;
    for (const Face& face : kFaces) {
        PlayerRow row;
        row.playerId = row.aid = face.id;
        row.nickname = face.name;
        row.seat = int(info.players.size()) + 1;
        row.icon = std::string(face.picture) + ".png";
        row.card_count = int(hand.size()) - (row.seat > 2 && phase == Playing);
        row.card_list = row.seat == 1 ? hand : Cards();
        info.players.push_back(row);
    }
    return info;
}

void open(int hid, const RoomInfo& info, const char* scene = "baloot/views/BalootGameScene")
{
    Platform::gameId = GAME_BALOOT_ID;
    app->userData = std::make_unique<UserData>(kFaces[0].id, 42, "session");
    app->userData->setGold(12500);
    app->userData->setDiamonds(1250);
    app->userData->accountIcon = "cat.png";
    for (const Face& face : kFaces)
        giveFace(face.id, face.picture);
    app->gameUser = std::make_shared<GameUser>(kFaces[0].id, 42, "session");
    GameEntryArgs args;
    args.hid = hid;
    app->gameUser->isMatch = hid == kTournament;
    app->enterScene(scene, args);
    hear(info);
    hear(Dealer{7002});
    play(0.5f);
}

void openGame()
{
    open(20, makeRoom(20, Playing, kHand));
    hear(ContractMade{7003, HokomName, Spades});
    hear(Scores{{104, 21}, {87, 14}});
    hear(TricksWon{7001, 1});
    hear(TricksWon{7003, 1});
}

void openAuction(int phase)
{
    open(20, makeRoom(20, phase, {113, 311, 313, 401, 411}));
    hear(FaceUpCard{409});
    hear(Turn{7001, 10});
}

GameResult makeResult(bool won)
{
    GameResult result;
    result.win = won;
    const int gold = won ? 500 : -12345678; // to see that long amounts fit
    result.us = {won ? 152 : 104, {{7001, gold}, {7003, gold}}};
    result.them = {won ? 104 : 152, {{7002, -gold}, {7004, -gold}}};
    result.points = {{7001, 822, 140}, {7002, 442, 20}, {7003, 822, 140}, {7004, 442, 20, true}};
    result.time = 765;
    return result;
}

LOOK(baloot_cut, "baloot/match/cut")
{
    openGame();
    cutLine();
}
LOOK(table, "baloot/match/trick")
{
    openGame();
    hear(Doubled{7004, Double, Open});
    hear(CardPlayed{7003, 310});
    hear(CardPlayed{7004, 301});
    hear(Turn{7001, 10});
    hear(PlayTurn{7001, {{Hearts}, {}}});
    play(4);
}

LOOK(tableTalk, "baloot/match/talk")
{
    openGame();
    sayInRoom(7001, ChatMessage::Text,
              "I knew that you had the jack of spades all the time, and still I played my ace! 😭");
    sayInRoom(7002, ChatMessage::Text, "مرحبًا! من يبدأ؟");
    play(1);
}

LOOK(present, "baloot/match/present")
{
    openGame();
    readGift("baloot_xianhua");
    hear(Gift{7002, 7003, 12, 1});
    play(1.6f);
}

LOOK(wholeTrick, "baloot/match/whole-trick")
{
    openGame();
    hear(Doubled{7003, Gahwa, NoMode});
    for (const auto& [player, card] : {std::pair{7002, 112}, {7003, 110}, {7004, 111}, {7001, 113}})
        hear(CardPlayed{player, card});
    hear(PlayerLeft{7004});
    play(2);
}

LOOK(hint, "baloot/match/hint")
{
    openGame();
    GuideController::begin<BalootGuide>();
    hear(CardPlayed{7003, 310});
    hear(CardPlayed{7004, 301});
    hear(Turn{7001, 10});
    hear(PlayTurn{7001, {{Hearts}, {}}});
    play(1.4f);
}

LOOK(giftHint, "baloot/match/gift-hint")
{
    openGame();
    GuideController::begin<BalootGuide>();
    tap(*AppBase::getRunningScene()->find("node_player_3")->find("sp_gift"));
    play(3.4f);
}

LOOK(bidHint, "baloot/match/bid-hint")
{
    openAuction(FirstBids);
    GuideController::begin<BalootGuide>();
    hear(BidMenu{7001, {1, 0, 1, 1}});
    play(0.6f);
}

LOOK(bid, "baloot/match/bid")
{
    openAuction(FirstBids);
    hear(BidMade{7003, Hokom});
    hear(BidMade{7004, Pass});
    hear(BidMenu{7001, {1, 0, 0, 1}});
    play(0.6f);
}

LOOK(secondBid, "baloot/match/second-bid")
{
    openAuction(SecondBids);
    hear(BidMenu{7001, {1, 1, 1, 1}});
    play(0.6f);
}

LOOK(suit, "baloot/match/suit")
{
    openAuction(ChoosingSuit);
    hear(SuitMenu{7001, {1, 1, 1, 0}});
    play(1);
}

LOOK(doubling, "baloot/match/double")
{
    openAuction(Doubling);
    hear(ContractMade{7003, HokomName, Spades});
    hear(DoubleMenu{7001, Double});
    play(1);
}

LOOK(projects, "baloot/match/projects")
{
    openAuction(Declaring);
    hear(ContractMade{7003, HokomName, Spades});
    hear(ProjectMenu{{{107, 108, 109}, {107, 108, 109, 110}, {110, 210, 310, 410}}});
    play(1);
}

LOOK(declared, "baloot/match/declared")
{
    openGame();
    hear(ProjectsDeclared{7001, {Sira}});
    hear(ProjectsDeclared{7003, {Hundred}});
    hear(ProjectsShown{7001, {{311, 312, 313}}});
    hear(ProjectsShown{7003, {{101, 201, 301, 401}}});
    hear(CardPlayed{7001, 311});
    hear(CardPlayed{7002, 308});
    hear(CardPlayed{7003, 301});
    play(1);
}

LOOK(declaredByThem, "baloot/match/declared-by-them")
{
    openGame();
    hear(ProjectsDeclared{7002, {Sira, Hundred}});
    hear(ProjectsDeclared{7004, {Sira}});
    hear(ProjectsShown{7002, {{107, 108, 109}, {208, 209, 210, 211, 212}}});
    hear(ProjectsShown{7004, {{307, 308, 309}}});
    hear(CardPlayed{7002, 308});
    hear(CardPlayed{7003, 301});
    hear(CardPlayed{7004, 309});
    play(1);
}

LOOK(round, "baloot/match/round")
{
    openGame();
    RoundResult result{1, {98, 119, 10}, {54, 92, 0}};
    result.us.projects = {40, {{{110, 111, 112, 113, 101}, 100}, {{110, 210, 310, 410}, 100}, {{107, 108, 109}, 20}}};
    hear(result);
    play(1.5f);
}

LOOK(lastRound, "baloot/match/round/last")
{
    openGame();
    hear(RoundResult{1, {98, 155, 10}, {54, 92, 0}});
    play(1.5f);
}

LOOK(won, "baloot/match/won")
{
    openGame();
    hear(makeResult(true));
    play(2);
}

LOOK(shareHint, "baloot/match/share-hint")
{
    openGame();
    GuideController::begin<BalootGuide>();
    hear(makeResult(true));
    play(6.5f);
}

LOOK(lost, "baloot/match/lost")
{
    openGame();
    hear(makeResult(false));
    play(2);
}

void shareResult(bool won)
{
    openGame();
    hear(makeResult(won));
    const auto& room = dynamic_cast<GameUser&>(*app->gameUser);
    AppBase::getRunningScene()->add(std::make_unique<ShareCard>(room, *room.getResultData), 300);
}

LOOK(share, "baloot/match/share")
{
    shareResult(true);
}
LOOK(shareLost, "baloot/match/share-lost")
{
    shareResult(false);
}

LOOK(away, "baloot/match/away")
{
    openGame();
    hear(CardPlayed{7002, 311});
    hear(CardPlayed{7003, 310});
    hear(CardPlayed{7004, 301});
    hear(OnlineState{7001, 1});
    play(1);
}

LOOK(privateTable, "baloot/match/private")
{
    RoomInfo info = makeRoom(kPrivateHall, Waiting, {});
    info.players.pop_back();
    open(kPrivateHall, info);
}

void openTournament(int phase = ChoosingSuit, const Cards& hand = {113, 311, 313, 401, 411})
{
    open(kTournament, makeRoom(kTournament, phase, hand), "baloot/views/race/BalootRaceGameScene");
    auto& room = dynamic_cast<GameUser&>(*app->gameUser);
    room.setMatchRanking(
        {{7002, "小明", 120}, {7001, "Noor", 96}, {7004, "Sir Reginald 🦄", 96}, {7003, "سلمان", 40}});
}

LOOK(tournament, "baloot/match/tournament")
{
    openTournament();
    hear(FaceUpCard{409});
    hear(SuitMenu{7001, {0, 0, 0, 1}, 1});
    play(1);
}

LOOK(tournamentWait, "baloot/match/tournament-wait")
{
    RoomInfo info = makeRoom(kTournament, Waiting, {});
    info.players.pop_back();
    open(kTournament, info, "baloot/views/race/BalootRaceGameScene");
    hear(TournamentWaiting{1});
    play(1);
}

LOOK(tournamentRound, "baloot/match/tournament-round")
{
    openTournament();
    hear(Turn{7003, 10});
    hear(TournamentRound{1}); // in later rounds, the scene would ask the server for the ranking
    play(1.4f);
}

LOOK(tournamentDeclared, "baloot/match/tournament-declared")
{
    openTournament(Playing, {107, 113, 207, 311, 312, 313, 401, 411});
    hear(ContractMade{7003, HokomName, Spades});
    hear(ProjectsShown{7001, {{311, 312, 313}}});
    hear(CardPlayed{7001, 311});
    hear(CardPlayed{7002, 308});
    play(1);
}

LOOK(tournamentResult, "baloot/match/tournament-result")
{
    openTournament();
    RoundResult result{0, {54, 24, 0}, {98, 33, 10}};
    result.match_score = 24;
    hear(result);
    play(1.5f);
}

LOOK(ranking, "baloot/match/ranking")
{
    openTournament();
    tap(*AppBase::getRunningScene()->find("bg_2"));
    play(1);
}

/// Ends a tournament of 28 players, in which two of them always share a place.
void endTournament(int ownRow, const char* ownName = "Noor")
{
    openTournament();
    Ranking ranking;
    for (int row = 1; row <= 28; ++row) {
        const Face& face = kFaces[1 + row % 3];
        const bool isOwn = row == ownRow;
        ranking.rows.push_back({isOwn ? 7001 : 7100 + row, isOwn ? ownName : face.name, 90 - 3 * (row / 2)});
    }
    hear(ranking);
}

LOOK(tournamentWon, "baloot/match/tournament-won")
{
    endTournament(1);
    play(1.8f);
}

LOOK(tournamentLost, "baloot/match/tournament-lost")
{
    endTournament(27);
    play(1);
}

LOOK(tournamentWonList, "baloot/match/tournament-won/list")
{
    endTournament(5, "Noor Al-Rashid bint Abdulrahman of the Eastern Desert");
    play(4.5f);
}

LOOK(tournamentLostList, "baloot/match/tournament-lost/list")
{
    endTournament(27);
    play(4.5f);
}

LOOK(leave, "baloot/match/leave")
{
    openGame();
    tap(*AppBase::getRunningScene()->find("btn_home"));
    play(1);
}

/// A tournament that the player has signed up for begins in so many seconds, and a match runs.
void remind(long long seconds)
{
    openGame();
    SERVERTIME = 1700000000;
    app->userData->of<Account>().setMatchInfo(
        {{"match_id", 5}, {"is_enroll", 1}, {"begin_time", SERVERTIME + seconds}});
}
LOOK(reminderAtTable, "baloot/match/reminder")
{
    remind(181);
    play(3);
}
LOOK(startAtTable, "baloot/match/tournament-started")
{
    remind(1);
    play(3);
}
LOOK(reminderWhileWaiting, "baloot/match/private/reminder")
{
    Look::all().at("baloot/match/private")(scene);
    AppBase::getRunningScene()->add(std::make_unique<TableAlert>("MatchBeginAtTable", 180), 125);
    play(1);
}

LOOK(simulator, "baloot/match/simulator")
{
    open(20, makeRoom(20, Waiting, {}), "baloot/views/BalootGameOfflineScene");
    play(6);
}

} // namespace
