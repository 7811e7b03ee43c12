#pragma once

#include "app/product/ludo/model/RoadType.h"
#include "engine/io/Json.h"

#include <array>
#include <vector>

namespace ludo {

enum Mode {
    Classic = 1,
    Master = 2, // two pieces of one player on an unsafe cell are a pair, which blocks the way and moves as one
    Quick = 3,  // whoever brings one piece home has finished
};

/// Ids of pieces, 0 to 3. A move concerns one piece, or the two of a pair.
struct Pieces : std::vector<int> {
    using vector::vector;

    /// Reads a message's list of ids. Skips everything that is not the id of a piece.
    static Pieces read(const json& list);
    json write() const { return static_cast<const std::vector<int>&>(*this); }
};

/// A player's side of the board: the pieces, the dice in hand, and the captures. Client and server share this class.
class Side {
public:
    /// Whether the player takes part: only then their pieces count on the board.
    bool inPlay = true;
    /// Where each piece is, as a step: see RoadType.
    std::array<int, 4> pieceSteps{-1, -1, -1, -1};
    /// Values that have been rolled and not used, the oldest first.
    std::vector<int> hand;
    std::vector<Pieces> pairs;
    /// How often the player has captured. Several pieces of one opponent in one move count once.
    int captures = 0;

    // ---- Pieces

    bool hasFinished(Mode mode) const { return count(RoadType::MAX_STEP) >= (mode == Quick ? 1 : 4); }
    void put(const Pieces& pieces, int step);
    /// Sends the pieces that are not home back to the base.
    void returnToBase();

    std::vector<int> getSharedSteps() const;
    std::vector<int> getStepsWithout(const Pieces& pieces) const;

    // ---- Pairs. The order of their two pieces does not matter.

    void addPair(const Pieces& pair);
    bool isPair(const Pieces& pieces) const;
    /// The pair that the piece belongs to, or the piece alone.
    Pieces getUnit(int piece) const;
    void removePair(const Pieces& pair);
    void removePairOf(int piece);
    /// Steps on which pairs stand, without the pair that is about to move.
    std::vector<int> getPairSteps(const Pieces& moving) const;

    // ---- The hand

    void addToHand(int value) { hand.push_back(value); }
    /// Takes one die with this value out of the hand, if there is one.
    void useValue(int value);
    /// Takes three sixes out of the hand.
    void burnSixes();

private:
    int count(int step) const;
};

} // namespace ludo
