#pragma once

#include "app/product/baloot/model/Referee.h"
#include "app/product/baloot/model/RoomMessages.h"
#include "server/tables/Table.h"

namespace server {

class Tournament;

/// Baloot for four, also at private tables and in tournaments. The referee knows the rules; the table shuffles, keeps
/// the time, and plays for made-up players, for people who have fallen asleep, and for those who have left.
class BalootTable : public Table {
public:
    using Table::Table;

    int seats() const override { return 4; }
    int seatAt(int place) const override { return seatInTeams(place); }
    void onArrive(Player& player) override;
    void onCommand(Player& player, int command, const nlohmann::json& data) override;
    void onLeave(Player& player) override;
    bool awaits(long long playerId) const override;
    Manners manners() const override;

    const baloot::Referee& referee() const { return referee_; }

private:
    struct Guest {
        Account* account;
        int seat;
        bool autoPlay = false;
        bool hasLeft = false;
        bool hasDeclared = false;
        long long actedForAt = 0;
        /// The points of the player's team in all deals so far.
        int points = 0;
        int projectPoints = 0;

        bool isRobot() const { return account->sessionId.empty(); }
        bool isAway() const { return isRobot() || autoPlay || hasLeft; }
    };

    bool isPrivate() const;
    bool isTournament() const;
    bool isFree(const Account& robot) const override;
    Guest& guestAt(int seat);
    long long idAt(int seat) { return guestAt(seat).account->playerId; }

    // ---- Before the game
    void tellPlayers();
    void awaitPlayers();
    void start();

    // ---- Messages to the players
    int phase() const;
    baloot::RoomInfo roomFor(const Player& player) const;
    baloot::PlayerRow rowOf(const Account& account, int seat, bool withCards) const;
    baloot::Scores scoresFor(const Player& player) const;
    baloot::RoundResult roundFor(const Player& player) const;
    baloot::GameResult resultFor(const Player& player) const;
    void tellStanding(const Player& player);
    void ask(const Player& player);

    // ---- The game
    void deal();
    void tellCards(size_t since);
    void tellPhase();
    void tellTurn(double seen = 0);
    /// Whether it is one player's turn, for whom the others wait.
    bool isTurn() const;
    Guest& holder() { return guestAt(referee_.getTurn()); }
    void awaitAction(double seen);
    void act(bool isLate);
    void bid(int bid);
    void choose(int suit);
    void endBid();
    void callDouble(int level, int mode);
    void goOn(double seen = 0);
    bool awaitsProjects();
    void askForProjects(const Player& player);
    void endDeclaring();
    void play(int card);
    void tellScores();
    void endDeal();
    void nextDeal();
    void letSomebodyLeave();
    void finish();

    // ---- In a tournament
    Tournament& tournament() const;
    int round() const;
    baloot::Ranking ranking() const;
    void finishTournament();

    // ---- Commands of the players
    bool onTurnCommand(const Guest& guest, int command, const nlohmann::json& data);
    bool declare(Guest& guest, const nlohmann::json& data);
    void setAutoPlay(Guest& guest, bool on);

    baloot::Referee referee_{isTournament() ? baloot::Referee::Auction::SuitsOnly : baloot::Referee::Auction::Full};
    int deals_ = 0;
    std::map<long long, Guest> guests_;
    bool awaiting_ = false;
    bool playing_ = false;
    int toldPhase_ = baloot::Waiting;
    int step_ = 0; // counts what has happened, so that outdated timers do nothing
    long long startTime_ = 0;
    long long endTime_ = 0;
    long long turnEnd_ = 0;
};

} // namespace server
