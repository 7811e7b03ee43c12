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

/// The accounts of all players, and the tables at which they play.
class Lobby {
public:
    Lobby();
    Lobby(const Lobby&) = delete;

    void advance(double seconds);
    /// The server's time in whole seconds.
    long long now() const { return static_cast<long long>(time_); }

    // ---- Accounts. References to them stay valid as long as the server runs.

    std::deque<Account>& accounts() { return accounts_; }
    const std::deque<Account>& accounts() const { return accounts_; }
    /// Begins a session for the account of this name, whose earlier session ends. A new name gets an account, in this
    /// language. Returns null for a new name when there are too many accounts.
    Account* logIn(const std::string& name, const std::string& language = "en");
    Account* findSession(const std::string& sessionId);
    Account* findPlayer(long long playerId);
    Account* findAtHost(long long aid);

    // ---- Tables

    /// The functions that make tables. Key: the game's id. Tests put others in.
    std::map<int, Table::Maker> makers = Table::makers();
    int gamePort = 0;
    /// Called for each command of a player, except logins and heartbeats, before the table carries it out.
    std::function<void(int command)> whenCommanded;
    bool logsTables = false;
    /// Whether made-up players take free seats.
    bool sendsGuests = true;
    /// By how many seconds made-up players come later than usual to a table of strangers. Party games ignore this.
    double guestsLate = 0;
    /// Whether tables send their messages as another server might: late, twice, in parts and in another order, with
    /// numbers as texts, without optional entries, and with additions that no client knows.
    bool isStrange = false;
    /// Whether the reply to a login, or to the request for a running match, leaves out a table that still waits for
    /// players.
    bool namesOnlyMatches = false;

    /// Seats a player at a table with these terms: where they already wait, where they play or others wait (unless
    /// the match is private), or at a new table. The player gives up any other seat. But if their match has just begun,
    /// they stay in it, and its table is returned. Returns null for a game without tables.
    std::shared_ptr<Table> sitDown(Account& account, const Terms& terms);
    /// Seats a player at this table, or lets them look on. Returns false when nobody can join the table now, or the
    /// player's match elsewhere has just begun.
    bool sitDown(Account& account, Table& table);
    void standUp(Account& account);
    std::shared_ptr<Table> findTable(long long roomId) const;
    /// A table of the game at which people wait for whoever comes, or null.
    std::shared_ptr<Table> findWaiting(int gameId) const;

    /// Seats the player at a table of this hall, unless they have a seat. The reply to their login then leads the
    /// client there. If it is the hall of tournaments, signs the player up for the running tournament instead.
    void putIntoMatch(Account& account, int hid);
    /// The hall for which each login calls putIntoMatch(), or 0 for none.
    int matchAtLogin = 0;
    /// The mode of the matches from putIntoMatch(), such as 3 for Ludo's quick one. In the dice game's campaign, the
    /// stage.
    int modeAtLogin = 1;

    // ---- Challenges of the dice game, by their numbers

    std::map<int, Challenge> challenges;
    int addChallenge(const Account& challenger, const Account& challenged, long long ante);
    /// Adds a challenge that both players have already played, so that a new player finds a record to watch.
    void addPlayedChallenge(const Account& challenger, const Account& challenged);

    // ---- Baloot's tournaments. Their numbers tell when they begin.

    struct Tournaments {
        long long pause = 3600; // seconds from one tournament to the next
        int dealsInRound = 4;
    } tournaments;
    static constexpr Tournaments kShortTournaments{180, 1};
    long long nextTournament() const { return now() / tournaments.pause + 1; }
    long long beginOf(long long tournament) const { return tournament * tournaments.pause; }
    /// The tournaments that somebody has come to.
    std::map<long long, Tournament> played;
    /// The best players of the last tournament, and their scores.
    std::vector<std::pair<long long, long long>> champions;
    /// The answer to a player who wants to join a tournament.
    enum Admission { Admitted = 0, NotYet = 1, NotSignedUp = 2, Over = 8 };
    Admission mayJoin(const Account& account, long long tournament) const;
    /// Returns the player's table in this tournament, even when only its result is left to see. Seats them first if
    /// they have none. Call it only when mayJoin() admits them.
    std::shared_ptr<Table> joinTournament(Account& account, long long tournament);
    /// Notes a tournament's scores and best players for the client's rankings.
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
