#pragma once

#include "app/product/ludo/model/Board.h"
#include "app/product/ludo/model/RoomMessages.h"

#include <map>
#include <optional>
#include <vector>

namespace ludo {

/// Leads a match: decides whose turn it is, what the player may do, who has finished, and when the match is over. It
/// has no clock and no network.
///
///     while (!referee.isOver())
///         if (referee.mayRoll())
///             tell(referee.roll(value));
///         else if (std::vector<Move> choices = referee.getChoices(); choices.empty())
///             referee.pass();
///         else
///             tell(referee.move(choices[0]));
///
/// A player rolls again after a six, but the third in a row makes all three void. A player also rolls again after a
/// capture, or when a piece has come home, and keeps the unused dice.
class Referee {
public:
    struct Player : Side {
        long long playerId = 0;
        /// Whether the player has brought home as many pieces as the mode asks for.
        bool isFinish = false;
        /// The rank in which the player has finished, or 0. Team matches have no ranks.
        int ranking = 0;
        int killed = 0;
        bool hasLeft = false;
        /// The order in which players have left: the later, the higher the number.
        long long leftAt = 0;
    };

    Referee(Mode mode, bool isTeam);
    Referee(const Referee&) = delete;

    const Mode mode;
    const bool isTeam;

    /// Adds and returns a player who has not moved yet. For a saved match, the caller then fills in what has happened
    /// since.
    Player& addPlayer(int seat, long long playerId);
    /// The players by seat.
    const std::map<int, Player>& getPlayers() const { return players_; }
    const Player* find(long long playerId) const;

    // ---- The turn

    /// Begins with this player's turn; if nobody has this id, with that of the lowest seat.
    void begin(long long playerId = 0);
    const Player& getThrower() const { return players_.at(turn_); }
    /// The player whose pieces the thrower moves: the partner, once the thrower has finished.
    const Player& getMover() const { return players_.at(moverSeat()); }
    bool mayRoll() const { return !isOver() && mayRoll_; }
    std::vector<Move> getChoices() const;
    Pieces getMovablePieces() const;

    Roll roll(int value);
    bool canUndo() const { return !isOver() && beforeRoll_.has_value(); }
    /// Takes the last roll back, and rolls this value in its place.
    Roll rollAgain(int value);
    bool mayMove(long long owner, const Pieces& pieces, int value) const;
    MoveResult move(const Move& move);
    /// Ends the turn. Unused dice are lost.
    void pass();

    /// Takes a player out of the match. In a team match, the partner loses, too.
    void leave(long long playerId);

    // ---- The end

    bool isOver() const { return over_; }
    /// All players, the best first. In a team match there are two lists: the winners, then the others.
    std::vector<std::vector<const Player*>> getStandings() const;

private:
    struct BeforeRoll {
        std::vector<int> hand;
        int sixes;
    };

    int moverSeat() const;
    static int partnerOf(int seat) { return (seat + 1) % 4 + 1; }
    bool hasPartner(int seat) const { return isTeam && players_.count(partnerOf(seat)) > 0; }
    bool plays(const Player& player) const;
    void startTurn(int seat);
    void goOn(Player& mover, const Board::Outcome& outcome);
    void finish(Player& player);
    void checkEnd();
    void checkDesertion();
    bool hasWon(int seat) const;

    std::map<int, Player> players_;
    Board board_;
    int turn_ = 0;
    bool mayRoll_ = false;
    int sixes_ = 0;
    std::optional<BeforeRoll> beforeRoll_;
    bool over_ = false;
};

} // namespace ludo
