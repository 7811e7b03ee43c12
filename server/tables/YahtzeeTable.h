#pragma once

#include "app/product/yahtzee/model/Referee.h"
#include "app/product/yahtzee/model/RoomKind.h"
#include "server/tables/PetSkills.h"
#include "server/tables/Table.h"

#include <optional>

namespace server {

/// The dice game: ranked matches, friends' rooms, stages of the campaign, and challenges. The referee knows the rules;
/// the table throws the dice, keeps the time, and plays for pets, for made-up players and for whoever has fallen
/// asleep.
class YahtzeeTable : public Table {
public:
    using Table::Table;

    int seats() const override { return yahtzee::isLive(kind()) ? 2 : 1; }
    void onArrive(Player& player) override;
    void onCommand(Player& player, int command, const nlohmann::json& data) override;
    void onLeave(Player& player) override;
    bool awaits(long long playerId) const override;
    Manners manners() const override;

    /// Null before the match.
    const yahtzee::Referee* referee() const { return referee_.get(); }

private:
    /// One of the two who play. Pets do not sit at the table, and in a challenge only one of the two friends does.
    struct Guest {
        long long id;
        int seat;
        int petId;
        int skinId;
        int skill;
        /// Null for pets.
        Account* account = nullptr;
        long long stake = 0;
        /// The turns that a challenger has played before. The table repeats them in the friend's match.
        std::vector<yahtzee::ScoredTurn> turns{};
        bool autoPlay = false;
        long long actedForAt = 0;
        std::optional<yahtzee::Result> result;
    };

    yahtzee::RoomKind kind() const { return yahtzee::roomKindOf(terms.hid, terms.playModel); }

    // ---- Before the match
    void awaitOpponent();
    void awaitFriend();
    const Player* owner() const;
    void start();
    static Guest guestOf(Account& account, int seat);
    Guest pet() const;

    // ---- Messages to the players
    yahtzee::RoomInfo room();
    yahtzee::PlayerRow rowOf(const Guest& guest) const;
    void tellTurn();

    // ---- The turn
    Guest& holder() { return guests_.at(referee_->getHolder().playerId); }
    bool playsByHand(const Guest& guest);
    bool playsLater(const Guest& guest);
    bool onTurnCommand(const Player& player, int command, const nlohmann::json& data);
    void refuse(const Player& player, int command, const nlohmann::json& data);
    void awaitAction();
    void act();
    bool roll(const Player& player);
    void score(int category, bool isByServer);
    void setAutoPlay(Guest& guest, bool on);

    // ---- The end
    void finish();
    void sendChallenge(Account& challenged);
    void recordChallenge();
    void settle(Guest& guest);
    std::vector<yahtzee::Award> settleStage(Account& account, int score, bool hasWon) const;
    std::vector<yahtzee::Award> settleBattle(const Guest& guest, bool hasWon, bool isDraw) const;

    std::unique_ptr<yahtzee::Referee> referee_;
    std::map<long long, Guest> guests_;
    bool awaiting_ = false;
    bool playing_ = false;
    int step_ = 0; // counts what has happened, so that outdated timers do nothing
    long long turnEnd_ = 0;
};

} // namespace server
