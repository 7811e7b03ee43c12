#pragma once

#include "app/product/ludo/model/Side.h"

#include <map>
#include <set>

namespace ludo {

/// A piece or pair, and a value that it may move by.
struct Move {
    Pieces pieces;
    int value = 0;
};

/// What a hand of dice offers. Single pieces are listed with the lowest value, and those in the base with a six.
struct Moves {
    std::vector<Move> singles;
    std::vector<Move> pairs;

    bool empty() const { return singles.empty() && pairs.empty(); }
    /// All pieces that may move, each once.
    Pieces pieces() const;
};

/// The board with everybody's pieces, and the rules by which they move: one and the same for the server, for the match
/// on one device and for what the client offers to touch. Made for the moment, from sides that live elsewhere.
class Board {
public:
    Mode mode = Classic;
    /// By seat; empty seats are missing.
    std::map<int, Side*> sides;
    /// Cells that two pieces of one player have made safe, in the other modes than master. They stay so while two
    /// pieces stand there, no matter whose.
    std::set<int> protectedPlaces;

    // ---- The track, which all share. It is counted from 0 to 51; a step stands on the same cell as others' other
    // steps.

    static int getTrackPlace(int seat, int step);
    /// How many steps lead on from one piece to another's cell, 0 to 51; -1 when one of them is not on the track.
    static int getDistance(int seat, int step, int otherSeat, int otherStep);
    static bool isSamePlace(int seat, int step, int otherSeat, int otherStep);
    bool isProtected(int seat, int step) const;

    // ---- What may move

    /// In the master and quick modes, who has captured nobody may not: his pieces go around once more.
    bool mayGoHome(int seat) const { return mode == Classic || sides.at(seat)->captures > 0; }
    /// Whether the piece or the pair may move by the value, which is in the hand.
    bool mayMove(int seat, const Pieces& pieces, int value) const;
    /// What is wrong with pieces that are to move together; null for a single one, or a pair. Whoever has told where
    /// they stand has made a mistake.
    const char* getFault(int seat, const Pieces& pieces) const;
    /// Each value of the hand by which it may move, once.
    std::vector<int> getValues(int seat, const Pieces& pieces, const std::vector<int>& hand) const;
    /// What the hand offers for this seat's pieces. It is the partner's hand once he has finished.
    Moves getOffer(int seat, const std::vector<int>& hand) const;
    /// Each piece and pair with each value by which it may move.
    std::vector<Move> getAllMoves(int seat, const std::vector<int>& hand) const;

    // ---- Moving

    /// The steps that a piece walks over, the last one being where it stops. A pair walks half the value.
    std::vector<int> getPath(int seat, int step, int distance) const { return walk(step, distance, mayGoHome(seat)); }
    static std::vector<int> walk(int step, int distance, bool goesHome);
    struct Outcome {
        int step = 0;
        /// Captured pieces by their seat.
        std::map<int, Pieces> captured;
    };
    /// Makes a move that is allowed, and throws for pieces with a fault. The dice and the count of captures are left to
    /// the caller.
    Outcome move(int seat, const Pieces& pieces, int value);

private:
    bool canStepAlone(const Side& side, int seat, int piece, int value) const;
    bool canStepAsPair(const Side& side, int seat, const Pieces& pair, int value) const;
    std::map<int, Pieces> capture(int seat, int step);
    void refreshProtection();
    int countPieces(int box) const;
};

} // namespace ludo
