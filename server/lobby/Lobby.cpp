#include "server/lobby/Lobby.h"

#include "app/GameIds.h"
#include "app/Globals.h"
#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "server/lobby/Halls.h"
#include "server/lobby/People.h"
#include "server/lobby/Season.h"
#include "server/tables/DicePlayer.h"

#include <algorithm>

namespace server {

namespace {

constexpr size_t kMostAccounts = 1000;
constexpr size_t kLongestName = 40;
constexpr size_t kFriends = 8;
constexpr size_t kChampions = 3;
/// The level of new players, high enough for the leagues. The dice game keeps level 1, since its tutorial leads only
/// beginners.
constexpr int kFirstLevel = 6;

std::string newSession()
{
    std::string session;
    for (int i = 0; i < 4; ++i)
        session += std::to_string(Random::whole(100000000, 999999999));
    return session;
}

template <class Accounts, class Condition> Account* findAccount(Accounts& accounts, const Condition& condition)
{
    auto found = std::find_if(accounts.begin(), accounts.end(), condition);
    return found == accounts.end() ? nullptr : &*found;
}

} // namespace

Lobby::Lobby() : time_(Clock::wall())
{
    for (Account& person : makePeople())
        accounts_.push_back(std::move(person));
    for (const Account& account : accounts_)
        champions.emplace_back(account.playerId, account.tournamentScore);
    std::sort(champions.begin(), champions.end(), [](const auto& a, const auto& b) { return a.second > b.second; });
    champions.resize(kChampions);
}

void Lobby::advance(double seconds)
{
    const long long seasonEnds = endOfWeek(now());
    time_ += seconds;
    if (now() >= seasonEnds)
        for (Account& account : accounts_)
            startSeason(account);
    for (auto it = tables_.begin(); it != tables_.end();) {
        const std::shared_ptr<Table> table = it->second;
        table->advance(seconds);
        it = table->isDone() ? tables_.erase(it) : std::next(it);
    }
}

// ---- Accounts

Account* Lobby::logIn(const std::string& name, const std::string& language)
{
    const std::string username = name.substr(0, kLongestName);
    Account* account = findAccount(
        accounts_, [&](const Account& other) { return !other.sessionId.empty() && other.username == username; });
    if (!account) {
        if (accounts_.size() >= kMostAccounts)
            return nullptr;
        account = &accounts_.emplace_back(makeAccount(username));
        if (std::find(LANGUAGE_LIST.begin(), LANGUAGE_LIST.end(), language) != LANGUAGE_LIST.end())
            account->language = language;
        addPlayedChallenge(*findPlayer(account->friends[1]), *account);
    }
    account->sessionId = newSession();
    account->lastLogin = now();
    putIntoMatch(*account, matchAtLogin);
    return account;
}

Account Lobby::makeAccount(const std::string& name) const
{
    Account account;
    account.playerId = 1000001 + static_cast<long long>(accounts_.size());
    account.aid = account.playerId + 1000000;
    account.username = name;
    account.icon = iconFor(name);
    account.country = "AE";
    account.registered = now();
    for (const auto& [gameId, maker] : Table::makers())
        if (gameId != GAME_YAHTZEE_ID)
            account.setLevel(gameId, kFirstLevel);
    for (int i = 0; i < kFirstRealms; ++i)
        openRealm(account);
    for (size_t i = 0; i < kFriends; ++i)
        account.friends.push_back(accounts_[i].playerId);
    account.challengers = {{1, account.friends[0]}, {2, account.friends[4]}};
    return account;
}

Account* Lobby::findSession(const std::string& sessionId)
{
    if (sessionId.empty())
        return nullptr;
    return findAccount(accounts_, [&](const Account& account) { return account.sessionId == sessionId; });
}

Account* Lobby::findPlayer(long long playerId)
{
    return findAccount(accounts_, [=](const Account& account) { return account.playerId == playerId; });
}

Account* Lobby::findAtHost(long long aid)
{
    return findAccount(accounts_, [=](const Account& account) { return account.aid == aid; });
}

// ---- Tables

std::shared_ptr<Table> Lobby::sitDown(Account& account, const Terms& terms)
{
    const std::shared_ptr<Table> current = account.table.lock();
    if (current && (current->hasJustBegun() || (current->terms == terms && !current->hasBegun())))
        return current;
    const auto isLeft = [&](const std::shared_ptr<Table>& table) {
        return table == current && table->hasGivenUp(account);
    };
    if (!terms.isPrivate)
        for (const auto& [roomId, table] : tables_)
            if (table->terms == terms && !isLeft(table) && sitDown(account, *table))
                return table;
    auto maker = makers.find(terms.gameId);
    if (maker == makers.end())
        return nullptr;
    const std::shared_ptr<Table> table = maker->second(*this, ++lastRoom_, terms);
    tables_[table->roomId] = table;
    sitDown(account, *table);
    return table;
}

bool Lobby::sitDown(Account& account, Table& table)
{
    const std::shared_ptr<Table> current = account.table.lock();
    if (current.get() == &table)
        return true;
    if (!table.hasRoom() || (current && current->hasJustBegun()))
        return false;
    standUp(account);
    return table.sitDown(account);
}

void Lobby::standUp(Account& account)
{
    const std::shared_ptr<Table> table = account.table.lock();
    if (Table::Player* player = table ? table->find(account.playerId) : nullptr)
        table->leave(*player);
}

std::shared_ptr<Table> Lobby::findTable(long long roomId) const
{
    auto found = tables_.find(roomId);
    return found == tables_.end() ? nullptr : found->second;
}

std::shared_ptr<Table> Lobby::findWaiting(int gameId) const
{
    for (const auto& [roomId, table] : tables_)
        if (table->terms.gameId == gameId && !table->terms.isPrivate && !table->hasBegun() && table->hasRoom())
            return table;
    return nullptr;
}

void Lobby::putIntoMatch(Account& account, int hid)
{
    const Hall* hall = findHall(hid);
    if (hid == kTournamentHall) {
        const long long running = nextTournament() - 1;
        if (mayJoin(account, running) != Over)
            account.tournament = running;
    } else if (hall && !account.table.lock()) {
        Terms terms{hall->gameId, hid, hall->antes.empty() ? hall->ante : hall->antes[0], modeAtLogin};
        if (hall->gameId == GAME_YAHTZEE_ID && hall->isPrivate) {
            terms.stage = modeAtLogin;
            terms.opponent = account.friends[0];
        }
        sitDown(account, terms);
    }
}

// ---- Challenges of the dice game

int Lobby::addChallenge(const Account& challenger, const Account& challenged, long long ante)
{
    constexpr int kFirst = 100; // the two challenges that await a new player have lower numbers
    const int number = kFirst + int(challenges.size());
    Challenge& challenge = challenges[number];
    challenge.challenger = {challenger.playerId, challenger.petId, challenger.skinId};
    challenge.challenged = {challenged.playerId, challenged.petId, challenged.skinId};
    challenge.ante = ante;
    challenge.made = now();
    return number;
}

void Lobby::addPlayedChallenge(const Account& challenger, const Account& challenged)
{
    constexpr long long kAnte = 200;
    yahtzee::Referee referee(true);
    for (const Account* player : {&challenger, &challenged})
        referee.addPlayer(player->playerId);
    for (const DicePlayer player; !referee.isOver(); referee.score(player.choose(referee.getHolder())))
        player.rollAll(referee);
    challenges.at(addChallenge(challenger, challenged, kAnte)).end(referee, now());
}

// ---- Baloot's tournaments

std::shared_ptr<Table> Lobby::findSeat(const Account& account, long long tournament) const
{
    for (const auto& [roomId, table] : tables_)
        if (table->terms.tournament == tournament && table->find(account.playerId))
            return table;
    return nullptr;
}

Lobby::Admission Lobby::mayJoin(const Account& account, long long tournament) const
{
    constexpr long long kEarly = 15;
    if (tournament && findSeat(account, tournament))
        return Admitted;
    const auto begun = played.find(tournament);
    if (tournament == 0 || account.tournament != tournament)
        return begun != played.end() && begun->second.isSeated(account.playerId) ? Over : NotSignedUp;
    return now() < beginOf(tournament) - kEarly ? NotYet : Admitted;
}

std::shared_ptr<Table> Lobby::joinTournament(Account& account, long long tournament)
{
    if (const std::shared_ptr<Table> table = findSeat(account, tournament))
        return table;
    Terms terms;
    terms.gameId = GAME_BALOOT_ID;
    terms.hid = kTournamentHall;
    terms.tournament = tournament;
    played.try_emplace(tournament, accounts_).first->second.seat(account.playerId);
    return sitDown(account, terms);
}

void Lobby::crownChampions(const Tournament& tournament)
{
    champions.clear();
    for (const Tournament::Row& row : tournament.standings()) {
        findPlayer(row.playerId)->tournamentScore = row.score;
        if (champions.size() < kChampions)
            champions.emplace_back(row.playerId, row.score);
    }
}

} // namespace server
