#include "server/tables/BalootTable.h"

#include "app/GameIds.h"
#include "app/product/baloot/model/Questions.h"
#include "app/product/baloot/model/Requests.h"
#include "engine/base/Random.h"
#include "server/lobby/Halls.h"
#include "server/lobby/Lobby.h"
#include "server/requests/Handlers.h"
#include "server/tables/BalootRobot.h"

#include <algorithm>
#include <cmath>

namespace server {

namespace {

// Seconds
constexpr int kBalootTurn = 10;
constexpr double kNextAtBaloot = 1.5;
constexpr double kDeal = 3.5;
constexpr double kSecondDeal = 3;
constexpr double kProjects = 6; // to choose projects; the client's menu closes earlier, by itself
constexpr double kCard = 0.5;
constexpr double kTrick = 1.2;
constexpr double kResult = 6;

constexpr int kRounds = 4;

} // namespace

bool BalootTable::isPrivate() const
{
    const Hall* hall = findHall(terms.hid);
    return hall && hall->isPrivate;
}

bool BalootTable::isTournament() const
{
    return terms.tournament > 0;
}

bool BalootTable::isFree(const Account& robot) const
{
    return !isTournament() || !tournament().isSeated(robot.playerId);
}

Manners BalootTable::manners() const
{
    using namespace baloot;
    Manners manners;
    manners.records = {RoomInfo::command,         CardsDealt::command,   Dealer::command,        BidMenu::command,
                       BidMade::command,          SuitMenu::command,     ContractMade::command,  Turn::command,
                       Doubled::command,          DoubleMenu::command,   ProjectsShown::command, CardPlayed::command,
                       RoundResult::command,      FaceUpCard::command,   RoomState::command,     Scores::command,
                       CardTaken::command,        TableCleared::command, PlayTurn::command,      TrickWon::command,
                       ProjectsDeclared::command, GameResult::command,   TricksWon::command,     Gift::command,
                       Balance::command,          OnlineState::command};
    manners.shortened = {CardsDealt::command, ContractMade::command, Doubled::command, PlayTurn::command,
                         RoomState::command};
    manners.loose.insert({Gift::command, OnlineState::command, Balance::command});
    return manners;
}

BalootTable::Guest& BalootTable::guestAt(int seat)
{
    return std::find_if(guests_.begin(), guests_.end(), [=](const auto& each) { return each.second.seat == seat; })
        ->second;
}

// ---- Before the game

void BalootTable::onArrive(Player& player)
{
    if (hasBegun())
        return tellStanding(player);
    tellPlayers();
    if (!awaiting_ || int(players().size()) == seats())
        awaitPlayers();
}

void BalootTable::tellPlayers()
{
    const int missing = seats() - int(players().size());
    for (const Player& player : players())
        send(player, roomFor(player));
    if (isTournament() && missing > 0)
        sendAll(baloot::TournamentWaiting{missing});
}

void BalootTable::awaitPlayers()
{
    awaiting_ = true;
    const auto next = [this] {
        if (hasBegun())
            return;
        // Until a tournament begins, made-up players leave the last seat to somebody who has signed up.
        const bool isEarly = isTournament() && lobby().now() < lobby().beginOf(terms.tournament);
        if (int(players().size()) < seats() - isEarly && (isPrivate() ? addOpponent() : addRobot()))
            tellPlayers();
        if (int(players().size()) == seats())
            start();
        else
            awaitPlayers();
    };
    isPrivate() ? awaitFriend(next) : after(kNextAtBaloot + lobby().guestsLate, next);
}

void BalootTable::start()
{
    tellPlayers(); // tells the others of the last player, who may not have connected yet
    Table::begin();
    startTime_ = lobby().now();
    for (const Player& player : players()) {
        guests_[player.id()] = {&player.account, player.seat};
        if (isTournament())
            tournament().seat(player.id());
        if (!player.robot())
            player.account.stake(terms.ante);
    }
    if (isTournament())
        sendAll(baloot::TournamentRound{round()});
    sendAll(baloot::RoomState{baloot::Started, 0});
    after(kCurtain, [this] {
        playing_ = true;
        deal();
    });
}

// ---- Messages to the players

baloot::RoomInfo BalootTable::roomFor(const Player& player) const
{
    baloot::RoomInfo info;
    info.entry_id = info.room_id = roomId;
    info.room_type = terms.hid;
    info.room_state = phase();
    info.room_gold = terms.ante * seats();
    for (const auto& [id, guest] : guests_)
        info.players.push_back(rowOf(*guest.account, guest.seat, id == player.id()));
    if (!hasBegun())
        for (const Player& other : players())
            info.players.push_back(rowOf(other.account, other.seat, false));
    return info;
}

baloot::PlayerRow BalootTable::rowOf(const Account& account, int seat, bool withCards) const
{
    baloot::PlayerRow row;
    row.aid = account.aid;
    row.playerId = account.playerId;
    row.nickname = account.username;
    row.sex = account.sex;
    row.level = account.level(GAME_BALOOT_ID);
    row.gold = account.gold;
    row.seat = seat;
    row.icon = account.icon;
    const baloot::Cards& hand = referee_.getPlayer(seat).hand;
    row.card_count = int(hand.size());
    row.card_list = withCards ? hand : baloot::Cards(hand.size(), 0);
    return row;
}

int BalootTable::phase() const
{
    return playing_ ? referee_.getPhase() : hasBegun() ? baloot::Started : baloot::Waiting;
}

baloot::Scores BalootTable::scoresFor(const Player& player) const
{
    auto scoreOf = [this](int seat) {
        const size_t team = size_t(baloot::Referee::teamOf(seat));
        const baloot::Referee::TeamResult& result = referee_.getResults()[team];
        return baloot::TeamScore{referee_.getScores()[team], result.cards + result.lastTrick};
    };
    return {scoreOf(player.seat), scoreOf(baloot::Referee::next(player.seat))};
}

baloot::RoundResult BalootTable::roundFor(const Player& player) const
{
    using namespace baloot;
    auto rowOf = [this](int seat) {
        const size_t team = size_t(Referee::teamOf(seat));
        const Referee::TeamResult& result = referee_.getResults()[team];
        TeamRound row{result.cards, referee_.getScores()[team], result.lastTrick};
        row.projects.points = result.projectPoints + result.balootPoints;
        for (const Cards& cards : result.projects)
            row.projects.projects.push_back({cards, pointsOf(kindOf(cards, referee_.getContract().isSun()))});
        if (result.balootPoints) {
            const int suit = referee_.getContract().trumps * 100;
            row.projects.projects.push_back({{suit + Queen, suit + King}, result.balootPoints});
        }
        return row;
    };
    const bool isBuyer = Referee::teamOf(player.seat) == Referee::teamOf(referee_.getContract().buyer);
    const bool hasWon = isBuyer != referee_.getContract().hasFailed;
    return {hasWon, rowOf(player.seat), rowOf(Referee::next(player.seat)),
            isTournament() ? int(tournament().scoreOf(player.id())) : 0};
}

baloot::GameResult BalootTable::resultFor(const Player& player) const
{
    using namespace baloot;
    const int winner = referee_.getWinner();
    GameResult result;
    result.win = Referee::teamOf(player.seat) == winner ? GameResult::Won : GameResult::Lost;
    for (const auto& [id, guest] : guests_) {
        const int team = Referee::teamOf(guest.seat);
        TeamTotal& total = team == Referee::teamOf(player.seat) ? result.us : result.them;
        total.score = referee_.getScores()[size_t(team)];
        total.players.push_back({id, team == winner && !guest.hasLeft ? terms.ante : -terms.ante});
        result.points.push_back({id, guest.points, guest.projectPoints, guest.hasLeft});
    }
    result.time = int(endTime_ - startTime_);
    return result;
}

void BalootTable::tellStanding(const Player& player)
{
    using namespace baloot;
    send(player, roomFor(player));
    if (!playing_)
        return;
    if (endTime_)
        return isTournament() ? send(player, ranking()) : send(player, resultFor(player));
    const Referee::Contract& contract = referee_.getContract();
    send(player, RoomState{phase(), 0});
    if (isTournament())
        send(player, TournamentRound{round()});
    send(player, Dealer{idAt(referee_.getDealer())});
    if (contract.buyer)
        send(player, ContractMade{idAt(contract.buyer), contract.name, contract.trumps});
    else
        send(player, FaceUpCard{referee_.getFaceUp()});
    if (const int doubler = referee_.getDoubler())
        send(player, Doubled{idAt(doubler), contract.level, contract.mode});
    send(player, scoresFor(player));
    TableCards table;
    for (const Referee::Play& play : referee_.getTrick())
        table.cards.push_back({idAt(play.seat), play.card});
    if (!table.cards.empty())
        send(player, table);
    for (const auto& [id, guest] : guests_)
        if (const int tricks = referee_.getPlayer(guest.seat).tricks)
            send(player, TricksWon{id, tricks});
    for (const auto& [id, guest] : guests_)
        if (guest.hasLeft)
            send(player, PlayerLeft{id});
    if (guests_.at(player.id()).autoPlay)
        send(player, OnlineState{player.id(), 1});
    if (!isTurn())
        return;
    send(player, Turn{idAt(referee_.getTurn()), int(std::max(turnEnd_ - lobby().now(), 1LL))});
    ask(player);
}

void BalootTable::ask(const Player& player)
{
    using namespace baloot;
    const long long id = idAt(referee_.getTurn());
    const bool isOwn = id == player.id();
    switch (referee_.getPhase()) {
    case FirstBids:
    case SecondBids:
    case Confirming: return send(player, BidMenu{id, referee_.getOffers()});
    case ChoosingSuit:
        return send(player, SuitMenu{id, referee_.getSuits(), referee_.mayPassSuit() ? 1 : SuitMenu::kMustChoose});
    case Doubling: return isOwn ? send(player, DoubleMenu{id, referee_.getLevel()}) : void();
    case Playing: return isOwn ? send(player, PlayTurn{id, referee_.getPlayable()}) : void();
    default: return;
    }
}

// ---- The game

void BalootTable::deal()
{
    referee_.deal(shuffledCards());
    for (auto& [id, guest] : guests_)
        guest.hasDeclared = false;
    sendAll(baloot::RoomState{toldPhase_ = baloot::Dealing, deals_ % lobby().tournaments.dealsInRound});
    sendAll(baloot::Dealer{idAt(referee_.getDealer())});
    tellCards(0);
    sendAll(baloot::FaceUpCard{referee_.getFaceUp()});
    tellTurn(kDeal);
}

/// Tells each player their own cards from position `since` on, except the card that lay face up.
void BalootTable::tellCards(size_t since)
{
    using namespace baloot;
    for (int i = 0, seat = Referee::next(referee_.getDealer()); i < seats(); ++i, seat = Referee::next(seat)) {
        const Cards& hand = referee_.getPlayer(seat).hand;
        const bool hasTaken =
            referee_.getContract().buyer && hand.size() > since && hand[since] == referee_.getFaceUp();
        const Cards cards(hand.begin() + long(since) + hasTaken, hand.end());
        const long long id = idAt(seat);
        for (const Player& player : players())
            send(player, CardsDealt{id, int(hand.size()), int(cards.size()), player.id() == id ? cards : Cards()});
    }
}

void BalootTable::tellPhase()
{
    if (std::exchange(toldPhase_, phase()) != phase())
        sendAll(baloot::RoomState{phase(), 0});
}

/// Tells the players whose turn it is, and waits for that player. `seen` is how many seconds the players need to see
/// what was sent before.
void BalootTable::tellTurn(double seen)
{
    tellPhase();
    sendAll(baloot::Turn{idAt(referee_.getTurn()), kBalootTurn + int(std::lround(seen))});
    for (const Player& player : players())
        ask(player);
    awaitAction(seen);
}

bool BalootTable::awaits(long long playerId) const
{
    const auto guest = guests_.find(playerId);
    return guest != guests_.end() && isTurn() && referee_.getTurn() == guest->second.seat && !guest->second.isAway();
}

bool BalootTable::isTurn() const
{
    const baloot::Phase phase = referee_.getPhase();
    return playing_ && phase >= baloot::FirstBids && phase <= baloot::Playing && phase != baloot::Declaring;
}

void BalootTable::awaitAction(double seen)
{
    const Guest& guest = holder();
    turnEnd_ = lobby().now() + kBalootTurn + std::lround(seen);
    const double seconds = guest.isAway() ? Random::real(0.7f, 1.5f) : kBalootTurn + kLate;
    after(seen + seconds, [this, step = ++step_] {
        if (step != step_)
            return;
        const bool isLate = !holder().isAway();
        if (isLate)
            setAutoPlay(holder(), true);
        act(isLate);
    });
}

void BalootTable::act(bool isLate)
{
    using namespace baloot;
    const BalootRobot robot(referee_);
    holder().actedForAt = lobby().now();
    switch (referee_.getPhase()) {
    case ChoosingSuit: return choose(isLate && referee_.mayPassSuit() ? kNoSuit : robot.chooseSuit());
    case Playing: return play(robot.chooseCard());
    case Doubling: {
        const int level = holder().isRobot() ? robot.chooseDouble() : 0;
        return callDouble(level, robot.chooseMode(level));
    }
    case Confirming: return bid(holder().isRobot() ? robot.chooseBid() : int(Hokom));
    default: bid(isLate ? int(Pass) : robot.chooseBid());
    }
}

void BalootTable::bid(int bid)
{
    sendAll(baloot::BidMade{idAt(referee_.getTurn()), bid});
    referee_.bid(bid);
    endBid();
}

void BalootTable::choose(int suit)
{
    const long long id = idAt(referee_.getTurn());
    referee_.choose(suit);
    if (suit == baloot::kNoSuit)
        sendAll(baloot::ContractMade{id, baloot::NoContract, suit});
    endBid();
}

void BalootTable::endBid()
{
    using namespace baloot;
    const Referee::Contract& contract = referee_.getContract();
    if (referee_.getPhase() == Waiting) {
        ++step_;
        return after(kCurtain, [this] {
            sendAll(TableCleared());
            deal();
        });
    }
    if (!contract.buyer)
        return tellTurn();
    const int taker = contract.name == AshkalName ? Referee::partnerOf(contract.buyer) : contract.buyer;
    sendAll(ContractMade{idAt(contract.buyer), contract.name, contract.trumps});
    for (const Player& player : players())
        send(player, CardTaken{idAt(taker), referee_.getFaceUp()});
    tellCards(5);
    goOn(kSecondDeal);
}

void BalootTable::callDouble(int level, int mode)
{
    sendAll(baloot::Doubled{idAt(referee_.getTurn()), level, mode});
    referee_.callDouble(level, mode);
    goOn();
}

void BalootTable::goOn(double seen)
{
    if (referee_.getPhase() != baloot::Declaring)
        return tellTurn(seen);
    tellPhase();
    for (const Player& player : players())
        if (const Guest& guest = guests_.at(player.id()); !guest.isAway())
            askForProjects(player);
    after(seen + (awaitsProjects() ? kProjects : 0), [this, step = ++step_] {
        if (step == step_)
            endDeclaring();
    });
}

bool BalootTable::awaitsProjects()
{
    return std::any_of(guests_.begin(), guests_.end(), [this](const auto& each) {
        const Guest& guest = each.second;
        return !guest.isAway() && !guest.hasDeclared && !referee_.getPlayer(guest.seat).choices.empty();
    });
}

void BalootTable::askForProjects(const Player& player)
{
    if (const baloot::Projects& choices = referee_.getPlayer(player.seat).choices; !choices.empty())
        send(player, baloot::ProjectMenu{choices});
}

void BalootTable::endDeclaring()
{
    using namespace baloot;
    const bool isSun = referee_.getContract().isSun();
    for (auto& [id, guest] : guests_) {
        if (!guest.hasDeclared)
            referee_.declare(guest.seat, bestOf(referee_.getPlayer(guest.seat).choices, isSun));
        ProjectsDeclared declared{id};
        for (const Cards& project : referee_.getPlayer(guest.seat).projects)
            declared.kinds.push_back(kindOf(project, isSun));
        if (!declared.kinds.empty())
            sendAll(declared);
    }
    referee_.endDeclaring();
    for (const auto& [id, guest] : guests_)
        if (const Projects& projects = referee_.getPlayer(guest.seat).projects; !projects.empty())
            sendAll(ProjectsShown{id, projects});
    tellTurn();
}

void BalootTable::play(int card)
{
    using namespace baloot;
    const int seat = referee_.getTurn();
    sendAll(CardPlayed{idAt(seat), card});
    const int winner = referee_.play(card);
    const Referee::Player& player = referee_.getPlayer(seat);
    const int suit = referee_.getContract().trumps;
    const bool wasRoyal = suitOf(card) == suit && (rankOf(card) == King || rankOf(card) == Queen);
    if (player.hasBaloot && wasRoyal && !holds(player.hand, suit * 100 + King) &&
        !holds(player.hand, suit * 100 + Queen))
        sendAll(ProjectsDeclared{idAt(seat), {BalootOfTrumps}});
    if (!winner)
        return tellTurn(kCard);
    sendAll(TrickWon{idAt(winner)});
    if (!isTurn())
        return endDeal();
    tellScores();
    tellTurn(kCard + kTrick);
}

void BalootTable::tellScores()
{
    for (const Player& player : players())
        send(player, scoresFor(player));
}

void BalootTable::endDeal()
{
    ++step_;
    for (auto& [id, guest] : guests_) {
        const baloot::Referee::TeamResult& result = referee_.getResults()[size_t(baloot::Referee::teamOf(guest.seat))];
        guest.points += result.cards + result.lastTrick + result.projectPoints + result.balootPoints;
        guest.projectPoints += result.projectPoints + result.balootPoints;
        if (isTournament())
            tournament().addScore(id, result.score);
    }
    ++deals_;
    if (isTournament())
        tournament().playElsewhere(deals_);
    for (const Player& player : players())
        send(player, roundFor(player));
    after(kResult, [this] { nextDeal(); });
}

/// Goes on after a deal's result. Only now do the players get the new scores: the result has counted up to them.
void BalootTable::nextDeal()
{
    tellScores();
    const int dealsInRound = lobby().tournaments.dealsInRound;
    if (isTournament() && deals_ == kRounds * dealsInRound)
        return finishTournament();
    if (!isTournament() && referee_.getWinner() >= 0)
        return finish();
    if (lobby().isStrange)
        letSomebodyLeave();
    sendAll(baloot::TableCleared());
    if (isTournament() && deals_ % dealsInRound == 0)
        sendAll(baloot::TournamentRound{round()});
    deal();
}

void BalootTable::letSomebodyLeave()
{
    constexpr int kDealsBetween = 8;
    const auto robot =
        std::find_if(players().begin(), players().end(), [](const Player& each) { return each.robot(); });
    if (robot != players().end() && Random::whole(1, kDealsBetween) == 1)
        leave(*find(robot->id()));
}

int BalootTable::round() const
{
    return deals_ / lobby().tournaments.dealsInRound + 1;
}

Tournament& BalootTable::tournament() const
{
    return lobby().played.at(terms.tournament);
}

baloot::Ranking BalootTable::ranking() const
{
    baloot::Ranking ranking;
    for (const Tournament::Row& row : tournament().standings())
        ranking.rows.push_back({row.playerId, lobby().findPlayer(row.playerId)->username, row.score});
    return ranking;
}

/// Pays this table's players their prizes. Players at tables that still play are ranked by their scores so far.
void BalootTable::finishTournament()
{
    endTime_ = lobby().now();
    for (const Tournament::Row& row : tournament().standings())
        if (const auto guest = guests_.find(row.playerId); guest != guests_.end() && !guest->second.hasLeft)
            guest->second.account->win(GAME_BALOOT_ID, Tournament::prizeFor(row.place), false);
    for (auto& [id, guest] : guests_)
        if (guest.account->tournament == terms.tournament)
            guest.account->tournament = 0;
    lobby().crownChampions(tournament());
    for (const Player& player : players())
        send(player, baloot::Balance{player.id(), player.account.gold, player.account.diamonds});
    sendAll(ranking());
    end();
}

void BalootTable::finish()
{
    endTime_ = lobby().now();
    for (auto& [id, guest] : guests_) {
        const bool won = baloot::Referee::teamOf(guest.seat) == referee_.getWinner();
        if (won && !guest.hasLeft)
            guest.account->win(GAME_BALOOT_ID, 2 * terms.ante, isPrivate());
        ++guest.account->counts[won ? "win_num" : "fail_num"];
        guest.account->addExp(GAME_BALOOT_ID, referee_.getScores()[size_t(baloot::Referee::teamOf(guest.seat))]);
    }
    for (const Player& player : players())
        send(player, resultFor(player));
    end();
}

// ---- Commands of the players

void BalootTable::onCommand(Player& player, int command, const nlohmann::json& data)
{
    using namespace baloot;
    switch (command) {
    case AskLeave::command: send(player, LeaveAnswer{!hasJustBegun()}); return hasJustBegun() ? void() : leave(player);
    case AskLeaveTournament::command:
        player.account.tournament = 0;
        send(player, TournamentLeft());
        return leave(player);
    case AskGift::command: return passOnGift<AskGift, Gift>(player, data);
    default: break;
    }
    if (!playing_ || endTime_)
        return;
    Guest& guest = guests_.at(player.id());
    if (command == AskAutoPlay::command) {
        setAutoPlay(guest, false);
        if (isTurn() && holder().seat == guest.seat)
            awaitAction(0);
    } else if (command == AskProjects::command ? !declare(guest, data) : !onTurnCommand(guest, command, data)) {
        // Shortly after the table has acted for the player, their own command may still arrive.
        if (lobby().now() - guest.actedForAt > kLate)
            countRefusal(player, command, data);
        if (isTurn() && holder().seat == guest.seat)
            ask(player);
    }
}

bool BalootTable::onTurnCommand(const Guest& guest, int command, const nlohmann::json& data)
{
    using namespace baloot;
    if (!isTurn() || holder().seat != guest.seat || guest.autoPlay)
        return false;
    const int choice = int(toInteger(data, 0));
    const AskDouble doubled = AskDouble::read(data);
    if (command == AskBid::command && referee_.mayBid(choice))
        bid(choice);
    else if (command == AskSuit::command && referee_.mayChoose(choice))
        choose(choice);
    else if (command == AskDouble::command && referee_.mayDouble(doubled.level, doubled.mode))
        callDouble(doubled.level, doubled.mode);
    else if (command == AskCard::command && referee_.mayPlay(choice))
        play(choice);
    else
        return false;
    return true;
}

bool BalootTable::declare(Guest& guest, const nlohmann::json& data)
{
    const baloot::Projects projects = Entries::read<baloot::AskProjects>(data).projects;
    if (!referee_.mayDeclare(guest.seat, projects))
        return false;
    referee_.declare(guest.seat, projects);
    guest.hasDeclared = true;
    if (!awaitsProjects()) {
        ++step_;
        endDeclaring();
    }
    return true;
}

void BalootTable::setAutoPlay(Guest& guest, bool on)
{
    guest.autoPlay = on;
    if (const Player* player = find(guest.account->playerId))
        send(*player, baloot::OnlineState{player->id(), on});
}

void BalootTable::onLeave(Player& player)
{
    for (const Player& each : players())
        if (each.id() != player.id() || !isTournament()) // in a tournament, TournamentLeft tells the leaver
            send(each, baloot::PlayerLeft{player.id()});
    if (!hasBegun())
        return;
    guests_.at(player.id()).hasLeft = true;
    if (isTurn() && holder().hasLeft)
        awaitAction(0);
}

namespace {

std::vector<Hall> balootHalls()
{
    constexpr int kPrivateTables = 2;
    const std::vector<long long> antes{500, 2000, 10000, 50000};
    return {{20, antes[0]},      {21, antes[1]}, {22, antes[2]}, {23, antes[3]}, {25, 0, antes, true, kPrivateTables},
            {kTournamentHall, 0}};
}

} // namespace

REGISTER_TABLE(GAME_BALOOT_ID, BalootTable, balootHalls(),
               {{baloot::Requests::kSignUp, signUpForTournament},
                {baloot::Requests::kGetMatchRanking, showTournamentRanking},
                {baloot::Requests::kCountPlayers, countPlayers}});

} // namespace server
