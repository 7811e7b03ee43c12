#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "app/product/yahtzee/model/Side.h"

namespace yahtzee {

/// Leads a match: it knows whose turn it is, what the player may do, and who has won. It has no clock and no network:
/// the caller throws the dice, says what the players do, and sends the messages that come back.
class Referee {
public:
    struct Player : Side {
        long long playerId = 0;
        int boughtInMatch = 0;
        bool hasLeft = false;
        std::vector<ScoredTurn> log;
    };

    /// Two players take turns, in the order of addPlayer(). In a challenge, the first player plays all turns before the
    /// second one begins.
    explicit Referee(bool isChallenge = false) : isChallenge_(isChallenge) {}

    void addPlayer(long long playerId);
    const std::vector<Player>& getPlayers() const { return players_; }
    const Player* find(long long playerId) const;

    /// The player whose turn it is.
    const Player& getHolder() const { return players_[turn_]; }
    bool mayRoll() const { return !isOver() && getHolder().mayRoll(); }

    /// Rolls the dice: those that are not held get these faces.
    Roll roll(const Dice& faces);
    Holds toggle(int die);
    ScoredTurn score(int category);

    /// Ends the match, since this player gives up.
    void leave(long long playerId);
    bool isOver() const { return over_; }
    /// The winner's id, or Result::kDraw.
    long long getWinner() const;

private:
    Player& holder() { return players_[turn_]; }
    void goOn();

    const bool isChallenge_;
    std::vector<Player> players_;
    size_t turn_ = 0;
    bool over_ = false;
};

} // namespace yahtzee
