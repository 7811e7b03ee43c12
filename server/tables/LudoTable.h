#pragma once

#include "app/product/ludo/common/RoomKind.h"
#include "app/product/ludo/model/Questions.h"
#include "app/product/ludo/model/Referee.h"
#include "server/tables/Table.h"

#include <optional>

namespace server {

/// Ludo for two, for four, in teams, and in private rooms, which wait for their owner. The referee knows the rules; the
/// table rolls the dice, keeps the time, and plays for its made-up players and for whoever has fallen asleep.
class LudoTable : public Table {
public:
    using Table::Table;

    int seats() const override { return ludo::findRoomCard(type())->seats; }
    int seatAt(int place) const override { return seatInTeams(place); }
    void onArrive(Player& player) override;
    void onCommand(Player& player, int command, const nlohmann::json& data) override;
    void onLeave(Player& player) override;
    bool waitsForOwner() const override;
    bool awaits(long long playerId) const override;
    Manners manners() const override;

    /// Null before the match.
    const ludo::Referee* referee() const { return referee_.get(); }

private:
    /// What the table itself keeps of a player. It stays when the player has left.
    struct Guest {
        Account* account;
        int seat;
        int undos = 0;
        bool wantsUndo = true;
        bool autoPlay = false;
        int exp = 0;
        long long actedForAt = 0;
        /// Set once the player's rank is final, and its prize, if any, has been paid.
        std::optional<ludo::ResultRow> result;

        bool isRobot() const { return account->sessionId.empty(); }
    };

    ludo::RoomKind type() const;
    ludo::Mode mode() const;
    bool isTeam() const { return type() == ludo::TeamUp || (type() == ludo::PrivateRoom && terms.team); }

    // ---- Before the match
    void awaitPlayers();
    void addGuest();
    void start();

    // ---- Messages to the players
    ludo::RoomInfo room() const;
    ludo::TeamEntered team() const;
    ludo::PlayerRow rowOf(const Guest& guest) const;
    void tellStanding(const Player& player);
    /// `seen`: seconds until the players have seen what was last sent.
    void tellTurn(double seen = 0);

    // ---- The turn
    Guest& holder() { return guests_.at(referee_->getThrower().playerId); }
    void onMatchCommand(const Player& player, int command, const nlohmann::json& data);
    bool onTurnCommand(const Player& player, int command, const nlohmann::json& data);
    void refuse(const Player& player, int command, const nlohmann::json& data);
    bool isTurnOf(const Player& player) const;
    void awaitAction(double seen);
    void act();
    void roll();
    void undo(const Player& player);
    void move(const ludo::Move& move);
    void chooseMove();
    void setAutoPlay(Guest& guest, bool on);
    void beHuman(Guest& guest);

    // ---- Who leaves, and the end
    void tellTeam(const Player& leaver);
    void passOnTable(const Player& leaver);
    void finish();
    const ludo::ResultRow& settle(const ludo::Referee::Player& side, int place);
    std::string countName(bool won) const;
    ludo::Result resultFor(long long playerId) const;

    std::unique_ptr<ludo::Referee> referee_;
    std::map<long long, Guest> guests_;
    bool awaiting_ = false;
    bool playing_ = false;
    int step_ = 0; // counts what has happened, so that outdated timers do nothing
    long long startTime_ = 0;
    long long turnEnd_ = 0;
    std::vector<std::vector<ludo::ResultRow>> ranking_;
};

} // namespace server
