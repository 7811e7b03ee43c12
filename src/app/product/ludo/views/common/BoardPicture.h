#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

#include <string>

namespace ludo {

/// What the board looks like: on which cell each step is, where the cell lies on the picture, and the art of each
/// colour. Positions depend on the view seat, and art on the seat: see RoadType.
class BoardPicture {
public:
    // ---- Cells: 1 to 76 on the board, 101 to 116 in the bases

    /// The cell of a piece that has left its base.
    static int getCell(int viewSeat, int step);
    static int getBaseCell(int viewSeat, int piece) { return 101 + (viewSeat - 1) * 4 + piece; }

    // ---- Points

    static constexpr float CELL_SIZE = 42;
    /// The middle of a cell, counted from the middle of the board; (0, 0) for a cell that does not exist.
    static Vec2 getPos(int cell);
    /// Where a piece lies in its home, counted from the middle of that cell. `place`: 1 for the first piece there.
    static Vec2 getHomeOffset(int viewSeat, int place);
    /// Where a die of the hand lies in the seat's node for dice. `place`: 1 for the first die.
    static Vec2 getHandPos(int viewSeat, int place);

    // ---- Art

    /// The tint of buttons that the player can't use now.
    static constexpr Color DUSK{160, 145, 215};

    struct Art {
        std::string colour;
        std::string piece;
        std::string pieceInBase;
        std::string animation; // around a piece that may move
        std::string rollButton;
        std::string yard; // the frame around the base
        std::string homeColumn;
        std::string headRing;
        std::string turnRing; // the clock of the turn, around the face
        std::string quarter;  // a quarter of the centre
    };
    static const Art& getArt(int seat);
};

} // namespace ludo
