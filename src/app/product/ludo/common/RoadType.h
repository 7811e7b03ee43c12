#pragma once

#include "engine/base/Geometry.h"

#include <string>

namespace ludo {

/// The board: how a piece counts its steps, on which cell each step is, and where that lies on the picture.
///
/// Each piece counts from its own start cell:
///
///     -1        in the base        1 to 51   around the board     57   home
///      0        the last cell before the start, for a piece that goes around once more
///                                  52 to 56  up the home column
///
/// A **seat**, 1 to 4, is a colour: yellow, blue, red, green. A **view seat**, 1 to 4, is a corner of the screen, from
/// the lower left on clockwise; whoever plays here sits in the first. Places on the board go by view seat, art goes by
/// seat.
class RoadType {
public:
    static constexpr int BASE_STEP = -1;
    static constexpr int START_STEP = 1;
    static constexpr int LAST_TRACK_STEP = 51;
    static constexpr int MAX_STEP = 57;
    /// Around the whole board.
    static constexpr int TRACK_LENGTH = 52;
    /// From one seat's start cell to the next one's.
    static constexpr int STEP_LENGTH = 13;

    /// A piece on such a step is never captured. The same for all seats, whose steps differ by full STEP_LENGTHs.
    static bool isInSafetyBox(int step);

    static int getViewSeat(int seat, int ownSeat) { return (seat - ownSeat + 4) % 4 + 1; }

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

    /// The pictures of a seat's colour, by their frames in the sheets.
    struct Art {
        std::string seatColor;
        std::string card_img;               // a piece on its way
        std::string card_img_big;           // in its base
        std::string animation;              // around a piece that may move
        std::string shaizi_bg_color;        // the roll button
        std::string checkerboardConfig;     // the yard's frame
        std::string checkerboardRoadConfig; // the home column
        std::string headCircleConfig;       // behind the avatar
        std::string headCircleLightConfig;  // the turn's timer around it
        std::string halfConfig;             // a quarter of the centre
    };
    static const Art& getArt(int seat);

    /// An effect: its armature, and the movement to play. Without a name for an effect that does not exist.
    struct Cartoon {
        std::string name;
        int play = 0;
    };
    static Cartoon getCartoon(const std::string& name);

    // ---- Dice

    /// A roll of the dice on one device, which shows more sixes than a fair one.
    static int random();
};

} // namespace ludo
