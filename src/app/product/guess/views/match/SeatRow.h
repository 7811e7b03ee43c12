#pragma once

#include "app/product/guess/views/match/Seat.h"

#include <vector>

namespace guess {

/// The six seats: who is here, who draws, and who has guessed it.
class SeatRow : public Node {
public:
    /// `layout` is that of the match. `onTap` hears which seat.
    SeatRow(const GameUser& room, const Node& layout, std::function<void(const Seat& seat)> onTap);

    /// Who sits where.
    void refresh();
    /// Of the stage before. The scores stay.
    void clearMarks();
    /// Who draws, and who has guessed it so far.
    void showTurn();
    /// One after the other, while the game goes on.
    void showAnswer(const Answer& answer);

    /// Nothing for somebody who has no seat.
    Seat* of(long long playerId);

private:
    void mark(const Answer& answer);

    const GameUser& room_;
    std::vector<Seat> seats_;
    double nextMark_ = 0; // by the time of the stage
};

} // namespace guess
