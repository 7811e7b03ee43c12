#pragma once

#include "app/product/ludo/model/Board.h"
#include "app/product/ludo/model/RoomMessages.h"

#include <map>
#include <optional>
#include <vector>

namespace ludo {

/// Leads a match: whose turn it is, what he may do, who has finished, and when it is over. It knows neither time nor
/// network: whoever speaks for the server rolls the dice, calls it when somebody acts, and passes its messages on.
///
///     while (!referee.isOver())
///         if (referee.mayRoll())
///             tell(referee.roll(value));
///         else if (std::vector<Move> choices = referee.getChoices(); choices.empty())
///             referee.pass();
///         else
///             tell(referee.move(choices[0]));
///
/// A six rolls again, and the third in a row is void. Who captures or brings a piece home rolls again as well, and
/// keeps the dice that he has not used.
class Referee {
public:
    struct Player : Side {
        long long playerId = 0;
        /// He has brought home what the mode asks for. In a team he goes on with his partner's pieces.
        bool isFinish = false;
        /// The place in which he has finished, or 0. Teams have none.
        int ranking = 0;
        /// Pieces that others have captured.
        int killed = 0;
        bool hasLeft = false;
        /// Higher for who has left later.
        long long leftAt = 0;
    };

    Referee(Mode mode, bool isTeam);
    Referee(const Referee&) = delete;

    const Mode mode;
    const bool isTeam;

    /// A match that goes on fills in how he stands.
    Player& addPlayer(int seat, long long playerId);
    /// By seat.
    const std::map<int, Player>& getPlayers() const { return players_; }
    const Player* find(long long playerId) const;

    // ---- The turn

    /// With the lowest seat, unless the match goes on with somebody.
    void begin(long long playerId = 0);
    const Player& getThrower() const { return players_.at(turn_); }
    /// Whose pieces he moves.
    const Player& getMover() const { return players_.at(moverSeat()); }
    bool mayRoll() const { return !isOver() && mayRoll_; }
    /// Every move that he can choose now.
    std::vector<Move> getChoices() const;
    /// The pieces to light up.
    Pieces getMovablePieces() const;

    Roll roll(int value);
    /// Whether nothing has happened since the last roll.
    bool canUndo() const { return !isOver() && beforeRoll_.has_value(); }
    /// Rolls the last value anew.
    Roll rollAgain(int value);
    bool mayMove(long long owner, const Pieces& pieces, int value) const;
    MoveResult move(const Move& move);
    /// The turn ends with the dice unused.
    void pass();

    /// He gives up. In a team, his partner loses with him.
    void leave(long long playerId);

    // ---- The end

    bool isOver() const { return over_; }
    /// The best first; for teams the winners and the others.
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
    int sixes_ = 0; // in a row
    std::optional<BeforeRoll> beforeRoll_;
    bool over_ = false;
};

} // namespace ludo
