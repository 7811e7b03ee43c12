#pragma once

#include "app/product/guess/views/match/Seat.h"

#include <deque>
#include <vector>

namespace guess {

/// The six seats: who is here, who draws, and who has guessed it.
class SeatRow : public Node {
public:
    /// `layout` is that of the match. `onTap` hears which seat.
    SeatRow(const GameUser& room, const Node& layout, std::function<void(const Seat& seat)> onTap);

    /// Who sits where.
    void refresh();
    /// Those that still wait for their turn come at once: the next stage begins.
    void endAnswers();
    /// Of the guessing; see Seat. Nobody misses what was still to come.
    void clearAnswers();
    /// Of the turn before. The scores stay.
    void clearMarks();
    /// Who draws, and who has guessed it so far.
    void showTurn();
    /// One after the other, while the game goes on; the player's own at once.
    void showAnswer(const Answer& answer);

    /// Nothing for somebody who has no seat.
    Seat* of(long long playerId);

private:
    void markNext();
    void mark(const Answer& answer, bool isDrawers);
    void showWrong(Seat& seat, const std::string& guess);
    /// The player has guessed it.
    void tellOwn();

    const GameUser& room_;
    std::vector<Seat> seats_;
    struct Waiting {
        Answer answer;
        bool isDrawers;
    };
    std::deque<Waiting> waiting_;
    double nextMark_ = 0; // by the time of the stage
    bool hasToldOwn_ = false;
};

} // namespace guess
