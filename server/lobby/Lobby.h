#pragma once

#include "server/lobby/Account.h"
#include "server/lobby/Challenge.h"
#include "server/lobby/Tournament.h"
#include "server/tables/Table.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace server {

/// Everybody whom the server knows, and the tables at which they play.
class Lobby {
public:
    Lobby();
    Lobby(const Lobby&) = delete;

    void advance(double seconds);
    /// The clock that clients follow, in whole seconds.
    long long now() const { return static_cast<long long>(time_); }

    // ---- Accounts. They stay where they are as long as the server runs.

    std::deque<Account>& accounts() { return accounts_; }
    const std::deque<Account>& accounts() const { return accounts_; }
    /// Begins a session, which ends any other of the same name. A new name gets an account, in the language of the
    /// login. Null when there are too many.
    Account* logIn(const std::string& name, const std::string& language = "en");
    /// Null for what nobody has.
    Account* findSession(const std::string& sessionId);
    Account* findPlayer(long long playerId);
    Account* findAtHost(long long aid);

    // ---- Tables

    /// By game. Tests put others in.
    std::map<int, Table::Maker> makers = Table::makers();
    /// The port at which they play.
    int gamePort = 0;
    /// Hears of each command of a player at his table before it is carried out.
    std::function<void(int command)> whenCommanded;
    /// The log has all that is said there.
    bool logsTables = false;
    /// Made-up players take free seats. Else people wait for each other.
    bool sendsGuests = true;
    /// Seconds by which they come later than they might.
    double guestsLate = 0;
    /// The tables have the manners of a server that others have written: they tell things late, twice, in parts and in
    /// another order, write numbers as texts, leave out what may be left out, and add what no client knows.
    bool isStrange = false;
    /// Neither the login nor the question for a match tells of a table that still waits for players.
    bool namesOnlyMatches = false;

    /// Takes a seat where others wait for the same, or at a new table, and gives up any other seat. Null when nobody
    /// has built the game's table.
    std::shared_ptr<Table> sitDown(Account& account, const Terms& terms);
    /// False when there is no seat.
    bool sitDown(Account& account, Table& table);
    void standUp(Account& account);
    std::shared_ptr<Table> findTable(long long roomId) const;
    /// A table of the game at which people wait for others, or nothing.
    std::shared_ptr<Table> findWaiting(int gameId) const;

    /// Makes him a player of a match in the hall, which he has left for a moment: his next login leads there.
    void putIntoMatch(Account& account, int hid);
    /// The hall for all who log in, or 0.
    int matchAtLogin = 0;
    /// The mode of that match, as the client's halls number them.
    int modeAtLogin = 1;

    // ---- Challenges of the dice game, by their numbers

    std::map<int, Challenge> challenges;
    int addChallenge(const Account& challenger, const Account& challenged, long long ante);
    /// Both have played already: so the records have something to watch.
    void addPlayedChallenge(const Account& challenger, const Account& challenged);

    // ---- Baloot's tournaments. Their numbers tell when they begin.

    struct Tournaments {
        long long pause = 3600; // seconds from one to the next
        int dealsInRound = 4;
    } tournaments;
    /// For who does not want to wait.
    static constexpr Tournaments kShortTournaments{180, 1};
    long long nextTournament() const { return now() / tournaments.pause + 1; }
    long long beginOf(long long tournament) const { return tournament * tournaments.pause; }
    /// Those that somebody has come to, by their numbers.
    std::map<long long, Tournament> played;
    /// The best of the last one, and their scores.
    std::vector<std::pair<long long, long long>> champions;
    /// What the client is told who wants to join one.
    enum Admission { Admitted = 0, NotYet = 1, NotSignedUp = 2, Over = 8 };
    Admission mayJoin(const Account& account, long long tournament) const;
    /// His table, also when he comes back only to hear how it has ended.
    std::shared_ptr<Table> joinTournament(Account& account, long long tournament);
    /// Its scores count from now on.
    void crownChampions(const Tournament& tournament);

private:
    Account makeAccount(const std::string& name) const;
    std::shared_ptr<Table> findSeat(const Account& account, long long tournament) const;

    double time_;
    std::deque<Account> accounts_;
    std::map<long long, std::shared_ptr<Table>> tables_;
    long long lastRoom_ = 100000;
};

} // namespace server
