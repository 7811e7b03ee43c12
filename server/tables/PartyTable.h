#pragma once

#include "app/utils/models/PartyMessages.h"
#include "server/tables/Table.h"

#include <set>

namespace server {

/// A room in which one game follows another. Made-up players join until there are enough, and the game begins soon
/// after that. Whoever comes too late looks on until the next game.
class PartyTable : public Table {
public:
    using Table::Table;

    int onlookers() const override { return 6; }
    void onArrive(Player& player) override;
    void onCommand(Player& player, int command, const nlohmann::json& data) override;
    void onLeave(Player& player) override;
    void onVoice(const Player& player) override { idle_.erase(player.id()); }
    void expect(const Account& person) override;
    bool isPlaying() const { return playing_; }

protected:
    // ---- For games to define

    /// Seconds that a count-down to the game lasts at least.
    struct Patience {
        double usual;
        double full;      // when all seats are taken
        double fullAgain; // when the last seat is taken while a count-down is running already
    };
    virtual Patience patience() const = 0;
    virtual void tellBegin(const party::Begin& begin) = 0;
    /// Tells a player who has just come how many seconds are left until the next game.
    virtual void tellWait(const Player& to, int seconds) = 0;
    virtual void tellRoom(const Player& to, long long newcomer) = 0;
    /// Sends the state of the running game to a player who has just come.
    virtual void tellStanding(const Player& to) = 0;
    /// Sends a player the room and the state of the running game, marked as what they have missed.
    virtual void tellReplay(const Player& to);
    /// Called when the game begins. All players know their seats.
    virtual void onBegin() = 0;
    /// Called when a player has left the running game.
    virtual void onGone(long long playerId) = 0;
    virtual void onGameCommand(Player& player, int command, const nlohmann::json& data) = 0;

    // ---- For games to call

    /// Ends the game, and prepares the next one. Players who cannot pay for that are removed.
    void endGame();
    void tellRoom(long long newcomer = 0);

    party::RoomHead head(long long newcomer) const;
    template <class Row> Row rowOf(const Player& player) const
    {
        Row row;
        row.playerId = player.id();
        row.aid = player.account.aid;
        row.nickname = player.account.username;
        row.sex = player.account.sex;
        row.icon = player.account.icon;
        if constexpr (std::is_base_of_v<party::SeatRow, Row>) {
            row.seat = player.seat;
            row.isReady = 1;
        }
        return row;
    }
    std::vector<party::PersonRow> onlookerRows() const;

private:
    int mostWithGuests() const override;
    void awaitGuests();
    bool prepare();
    void plan(double when, void (PartyTable::*happens)());
    int secondsLeft() const;
    void start();
    void makeRoom();
    std::vector<long long> waitingOnlookers() const;
    size_t countReady() const;
    void seatOnlookers();
    void noteAway();
    void sparePeopleAway();
    void dismissIdle();
    void dismissPoor();

    bool playing_ = false;
    bool awaiting_ = false;
    size_t wanted_ = 0;     // when so many players are there, no more made-up ones come
    size_t countedFor_ = 0; // for how many players the count-down runs; 0 while none runs
    int countDown_ = 0;     // counts the count-downs, so that outdated timers do nothing
    double begins_ = 0;     // when the next game begins, by time()
    bool hasPlayed_ = false;
    std::set<long long> idle_; // those who have done nothing since the game began
    std::set<long long> away_; // those who were disconnected some seconds before the game
    std::set<long long> poor_;
};

} // namespace server
