#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

#include <string>

namespace ludo {

/// What the board looks like: on which cell each step is, where that lies on the picture, and the art of each colour.
/// Places go by view seat, art goes by seat (see RoadType).
class BoardPicture {
public:
    // ---- Cells: 1 to 76 on the board, 101 to 116 in the bases

    /// Where a piece stands that has left its base.
    static int getCell(int viewSeat, int step);
    /// Where piece 0 to 3 waits in its base.
    static int getBaseCell(int viewSeat, int piece) { return 101 + (viewSeat - 1) * 4 + piece; }

    // ---- Points, from the middle of the board, which is 15 cells wide and high

    static constexpr float CELL_SIZE = 42;
    /// (0, 0) for a cell that does not exist.
    static Vec2 getPos(int cell);
    /// From the middle of the home cell to the `place`-th piece there, from 1 on.
    static Vec2 getHomeOffset(int viewSeat, int place);
    /// The `place`-th die in a hand, from 1 on, in the seat's container for them.
    static Vec2 getHandPos(int viewSeat, int place);

    // ---- Art

    /// Tints what cannot be used before the player's turn.
    static constexpr Color DUSK{160, 145, 215};

    /// The pictures of a seat's colour, by their frames in the sheets.
    struct Art {
        std::string colour;
        std::string piece;       // a piece on its way
        std::string pieceInBase; // in its base
        std::string animation;   // around a piece that may move
        std::string rollButton;  // the roll button
        std::string yard;        // the yard's frame
        std::string homeColumn;  // the home column
        std::string headRing;    // behind the avatar
        std::string turnRing;    // the turn's timer around it
        std::string quarter;     // a quarter of the centre
    };
    static const Art& getArt(int seat);
};

} // namespace ludo
