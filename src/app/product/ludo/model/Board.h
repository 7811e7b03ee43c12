#pragma once

#include "app/product/ludo/model/Side.h"

#include <map>
#include <set>

namespace ludo {

struct Move {
    Pieces pieces;
    int value = 0;
};

/// The pieces and pairs that a hand of dice can move, each with a value that moves it.
struct Moves {
    std::vector<Move> singles;
    std::vector<Move> pairs;

    bool empty() const { return singles.empty() && pairs.empty(); }
    Pieces pieces() const;
};

/// The board with everybody's pieces, and the rules by which they move: for the server, for the match on one device,
/// and for the client, which asks what may be touched. It only refers to the players' sides, and does not own them.
class Board {
public:
    Mode mode = Classic;
    /// The players' sides by seat; empty seats are missing.
    std::map<int, Side*> sides;
    /// Cells that two pieces of one player have made safe; there are none in master mode. They stay safe while two
    /// pieces are there, no matter whose.
    std::set<int> protectedPlaces;

    // ---- The track around the board, with cells 0 to 51. Each seat counts its own steps along it: see RoadType.

    static int getTrackPlace(int seat, int step);
    /// The steps forward from one piece to the cell of another; -1 when one of them is not on the track.
    static int getDistance(int seat, int step, int otherSeat, int otherStep);
    static bool isSamePlace(int seat, int step, int otherSeat, int otherStep);
    bool isProtected(int seat, int step) const;

    // ---- What may move

    /// In master and quick mode, the pieces go around the board again until one of them has captured a piece.
    bool mayGoHome(int seat) const { return mode == Classic || sides.at(seat)->captures > 0; }
    /// Whether the piece or the pair may move by this value. Does not check that the hand has the value.
    bool mayMove(int seat, const Pieces& pieces, int value) const;
    /// Returns an error text if the pieces are neither a single one nor a pair on one cell; otherwise null.
    const char* getFault(int seat, const Pieces& pieces) const;
    std::vector<int> getValues(int seat, const Pieces& pieces, const std::vector<int>& hand) const;
    /// The seat's pieces and pairs that the hand can move, one value each. The hand may be a finished partner's.
    Moves getOffer(int seat, const std::vector<int>& hand) const;
    std::vector<Move> getAllMoves(int seat, const std::vector<int>& hand) const;

    // ---- Moving

    /// The steps that a piece passes, up to the one on which it stops. `distance`: the value of the die, or half of it
    /// for a pair.
    std::vector<int> getPath(int seat, int step, int distance) const { return walk(step, distance, mayGoHome(seat)); }
    static std::vector<int> walk(int step, int distance, bool goesHome);
    struct Outcome {
        int step = 0;
        /// Captured pieces. Key: their owner's seat.
        std::map<int, Pieces> captured;
    };
    /// Makes a move that is allowed; throws if the pieces have a fault. The caller takes the value out of the hand, and
    /// counts the captures.
    Outcome move(int seat, const Pieces& pieces, int value);

private:
    bool canStepAlone(const Side& side, int seat, int piece, int value) const;
    bool canStepAsPair(const Side& side, int seat, const Pieces& pair, int value) const;
    std::map<int, Pieces> capture(int seat, int step);
    void refreshProtection();
    int countPieces(int box) const;
};

} // namespace ludo
