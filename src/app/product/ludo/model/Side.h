#pragma once

#include "app/product/ludo/model/RoadType.h"
#include "engine/io/Json.h"

#include <array>
#include <vector>

namespace ludo {

enum Mode {
    Classic = 1,
    Master = 2, // two pieces of one player are a pair, which blocks the way and moves as one
    Quick = 3,  // one piece home is enough
};

/// Ids of pieces, 0 to 3. A move concerns one piece, or the two of a pair.
struct Pieces : std::vector<int> {
    using vector::vector;

    /// Whatever else a message names is no piece.
    static Pieces read(const json& list);
    json write() const { return static_cast<const std::vector<int>&>(*this); }
};

/// A player's side of the board: his pieces, the dice in his hand, and what he has captured. Client and server share
/// it.
class Side {
public:
    /// Only the pieces of who takes part are captured, and make their cells safe.
    bool inPlay = true;
    /// The step of each piece, as RoadType counts them.
    std::array<int, 4> pieceSteps{-1, -1, -1, -1};
    /// What he has rolled and not used, in that order.
    std::vector<int> hand;
    /// The pairs, in master mode.
    std::vector<Pieces> pairs;
    /// How often he has captured; all that he takes from one player in one move counts once.
    int captures = 0;

    // ---- Pieces

    /// As many pieces are home as the mode asks for: the player has finished.
    bool hasFinished(Mode mode) const { return count(RoadType::MAX_STEP) >= (mode == Quick ? 1 : 4); }
    void put(const Pieces& pieces, int step);
    /// The pieces that are not home go back to the base: the player has left, or finished a quick match.
    void returnToBase();

    /// Steps on which two or more pieces stand.
    std::vector<int> getSharedSteps() const;
    /// Steps of all other pieces.
    std::vector<int> getStepsWithout(const Pieces& pieces) const;

    // ---- Pairs. The order of the two does not matter.

    void addPair(const Pieces& pair);
    bool isPair(const Pieces& pieces) const;
    /// The pair that the piece belongs to, or the piece alone: what moves when it is touched.
    Pieces getUnit(int piece) const;
    void removePair(const Pieces& pair);
    void removePairOf(int piece);
    /// Steps on which pairs stand, without the pair that is about to move.
    std::vector<int> getPairSteps(const Pieces& moving) const;

    // ---- The hand

    void addToHand(int value) { hand.push_back(value); }
    /// Takes out the first such value.
    void useValue(int value);
    /// The third six in a row: three sixes are void.
    void burnSixes();

private:
    int count(int step) const;
};

} // namespace ludo
