#pragma once

namespace ludo {

/// How a piece counts its steps. Each counts from its own start cell:
///
///     -1        in the base
///      0        the last cell before the start, for a piece that goes around once more
///      1 to 51  around the board
///     52 to 56  up the home column
///     57        home
///
/// A **seat**, 1 to 4, is a colour: yellow, blue, red, green. A **view seat**, 1 to 4, is a corner of the screen, from
/// the lower left on clockwise; the player sits in the first.
class RoadType {
public:
    static constexpr int BASE_STEP = -1;
    static constexpr int START_STEP = 1;
    static constexpr int LAST_TRACK_STEP = 51;
    static constexpr int MAX_STEP = 57;
    static constexpr int TRACK_LENGTH = 52;
    /// The number of steps from one seat's start cell to that of the next seat.
    static constexpr int STEP_LENGTH = 13;

    /// Whether the cell of this step is always safe from captures, for the pieces of all seats. Two pieces can make
    /// further cells safe: see Board::protectedPlaces.
    static bool isSafe(int step);

    static int getViewSeat(int seat, int ownSeat) { return (seat - ownSeat + 4) % 4 + 1; }
    static int getSeat(int viewSeat, int ownSeat) { return (viewSeat + ownSeat - 2) % 4 + 1; }

    /// Rolls the die of a match on one device, which shows more sixes than a fair one.
    static int random();
};

} // namespace ludo
