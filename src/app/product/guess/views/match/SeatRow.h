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
    /// Those that still wait for their turn come at once, without a sound: the next stage begins.
    void endAnswers();
    /// Of the guessing; see Seat. Nobody misses what was still to come.
    void clearAnswers();
    /// Of the turn before. The scores stay.
    void clearMarks();
    /// Who draws, and who has guessed it so far.
    void showTurn();
    /// Right ones at once, and the player's own. Of the wrong ones each of the others has his newest, one after the
    /// other, so that they can be read.
    void showAnswer(const Answer& answer);

    /// Nothing for somebody who has no seat.
    Seat* of(long long playerId);

private:
    void awaitNext();
    void mark(const Answer& answer);
    void showWrong(const Answer& answer);
    /// The player has guessed it.
    void tellOwn();

    const GameUser& room_;
    std::vector<Seat> seats_;
    std::deque<Answer> waiting_;
    ActionRun next_;
    bool hasToldOwn_ = false;
};

} // namespace guess
