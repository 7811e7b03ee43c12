#pragma once

#include "app/product/guess/views/match/Seat.h"

#include <deque>
#include <vector>

namespace guess {

class SeatRow : public Node {
public:
    /// `layout` is that of the match.
    SeatRow(const GameUser& room, const Node& layout, std::function<void(const Seat& seat)> onTap);

    void refresh();
    /// Shows all wrong guesses that still wait, at once and without a sound, since the next stage begins.
    void endAnswers();
    /// Removes the turn's marks, except for the points that the drawer has won.
    void clearAnswers();
    /// Removes the marks of the last turn and, between games, the scores.
    void clearMarks();
    /// Shows who draws, and who has guessed the word so far.
    void showTurn();
    /// Shows a guess, or the drawer's points: at once, except for other players' wrong guesses. These come one after
    /// the other, and only the newest of each player.
    void showAnswer(const Answer& answer);
    /// Celebrates, once a turn, that the player has guessed the word. The drawing stays in sight.
    void tellOwn();

    Seat* of(long long playerId);

private:
    void awaitNext();
    void mark(const Answer& answer);
    void showWrong(const Answer& answer);
    void thankDrawer(Seat& guesser);

    const GameUser& room_;
    Node& cheer_; // where the player reads that they have guessed the word
    std::vector<Seat> seats_;
    std::deque<Answer> waiting_;
    ActionRun next_;
    bool hasToldOwn_ = false;
};

} // namespace guess
