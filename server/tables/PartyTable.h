#pragma once

#include "app/utils/models/PartyMessages.h"
#include "server/tables/Table.h"

#include <set>

namespace server {

/// A room in which one game follows another. Made-up players join until there are enough, and the game begins soon
/// after that. Who comes too late looks on, and has a seat in the next game.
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
    // ---- What a game fills in

    /// Seconds until the game begins if nobody joins: at first, with all seats taken, and when the last one is taken on
    /// the way.
    struct Patience {
        double usual;
        double full;
        double fullAgain;
    };
    virtual Patience patience() const = 0;
    virtual void tellBegin(const party::Begin& begin) = 0;
    /// So long until the next game, for who comes while the others know it.
    virtual void tellWait(const Player& to, int seconds) = 0;
    virtual void tellRoom(const Player& to, long long newcomer) = 0;
    /// All that somebody needs who comes into a running game.
    virtual void tellStanding(const Player& to) = 0;
    /// The same, with the room, and how he hears that it is all in the past.
    virtual void tellReplay(const Player& to);
    /// Everybody has his seat, and knows it.
    virtual void onBegin() = 0;
    /// One of them has gone.
    virtual void onGone(long long playerId) = 0;
    /// What the rooms do not have in common.
    virtual void onGameCommand(Player& player, int command, const nlohmann::json& data) = 0;

    // ---- What it has for that

    /// The next game may begin. Who cannot pay for it has to go.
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
    /// They may play in the next game, unless they have closed the client.
    std::vector<long long> waitingOnlookers() const;
    /// Who could play now: those who have a seat, and these onlookers.
    size_t countReady() const;
    void seatOnlookers();
    void noteAway();
    void sparePeopleAway();
    void dismissIdle();
    void dismissPoor();

    bool playing_ = false;
    bool awaiting_ = false;
    size_t wanted_ = 0;        // players, before no more made-up ones come
    size_t countedFor_ = 0;    // players for whom the count-down runs, 0 while there is none
    int countDown_ = 0;        // its number
    double begins_ = 0;        // when it ends. After a game it is set at once, and who comes or goes changes nothing
    bool hasPlayed_ = false;   // else the first game begins as soon as all are there
    std::set<long long> idle_; // those who have done nothing since the game began
    std::set<long long> away_; // those who had no line some time before the beginning
    std::set<long long> poor_;
};

} // namespace server
