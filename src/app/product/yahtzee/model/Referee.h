#pragma once

#include "app/product/yahtzee/model/RoomMessages.h"
#include "app/product/yahtzee/model/Side.h"

namespace yahtzee {

/// Leads a match: whose turn it is, what he may do, and who has won. It knows neither time nor network: whoever speaks
/// for the server throws the dice, calls it when somebody acts, and passes its messages on.
///
///     while (!referee.isOver()) {
///         tell(referee.roll(fiveDice));
///         tell(referee.score(category));
///     }
class Referee {
public:
    struct Player : Side {
        long long playerId = 0;
        int boughtInMatch = 0;
        bool hasLeft = false;
        /// All that he has scored, in its order.
        std::vector<ScoredTurn> log;
    };

    /// Two take turns, in the order in which they come. In a challenge one plays all of his before the other begins.
    explicit Referee(bool isChallenge = false) : isChallenge_(isChallenge) {}

    void addPlayer(long long playerId);
    const std::vector<Player>& getPlayers() const { return players_; }
    const Player* find(long long playerId) const;

    /// Whose turn it is.
    const Player& getHolder() const { return players_[turn_]; }
    bool mayRoll() const { return !isOver() && getHolder().mayRoll(); }

    /// The dice that are not held take these faces.
    Roll roll(const Dice& faces);
    Holds toggle(int die);
    /// The turn ends.
    ScoredTurn score(int category);

    /// He gives up.
    void leave(long long playerId);
    bool isOver() const { return over_; }
    /// Or Result::kDraw.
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
