#include "app/product/ludo/views/common/BoardPicture.h"

#include "app/product/ludo/model/RoadType.h"

#include <array>

namespace ludo {

namespace {

/// The cells around the board, from the start cell of the first view seat on.
constexpr std::array<int, RoadType::TRACK_LENGTH> kRing{
    71, 68, 65, 62, 59, 51, 50, 49, 48, 47, 46, 32, 19, 20, 21, 22, 23, 24, 16, 13, 10, 7,  4,  1,  2,  3,
    6,  9,  12, 15, 18, 26, 27, 28, 29, 30, 31, 45, 58, 57, 56, 55, 54, 53, 61, 64, 67, 70, 73, 76, 75, 74};

/// The home column of each view seat, and the home at its end.
constexpr std::array<std::array<int, 6>, 4> kHomeColumns{
    {{72, 69, 66, 63, 60, 52}, {33, 34, 35, 36, 37, 38}, {5, 8, 11, 14, 17, 25}, {44, 43, 42, 41, 40, 39}}};

/// Cells are numbered row by row from the top. The upper and the lower arm have six rows of three. The three rows
/// between them run through the left arm, the homes in the centre and the right arm.
constexpr int kArmLength = 6;
constexpr int kFirstLowerCell = 59, kLastCell = 76;
constexpr struct {
    int first, last;
    float y;
} kMiddleRows[] = {{19, 31, 1}, {32, 45, 0}, {46, 58, -1}};

/// A cell's position from the middle of the board, counted in cells.
Vec2 gridPlace(int cell)
{
    for (const auto& [first, last, y] : kMiddleRows) {
        const int fromLeft = cell - first, fromRight = last - cell;
        if (fromLeft < 0 || fromRight < 0)
            continue;
        if (fromLeft < kArmLength)
            return {float(fromLeft - 7), y};
        if (fromRight < kArmLength)
            return {float(7 - fromRight), y};
        return {y != 0 ? 0.0f : fromLeft == kArmLength ? -1.0f : 1.0f, y}; // a home
    }
    const bool lower = cell >= kFirstLowerCell;
    const int place = cell - (lower ? kFirstLowerCell : 1);
    return {float(place % 3 - 1), float((lower ? -2 : 7) - place / 3)};
}

Vec2 turned(Vec2 point, int viewSeat)
{
    for (int seat = 1; seat < viewSeat; ++seat)
        point = {point.y, -point.x};
    return point;
}

BoardPicture::Art makeArt(const std::string& color, const std::string& shape, const std::string& animation)
{
    return {color,
            "small_" + shape + ".png",
            "big_" + shape + ".png",
            animation,
            "player_shaizi_" + color + ".png",
            "golden_zhen_" + color + ".png",
            "golden_road_" + color + ".png",
            "ludo_gh_bg_" + color + ".png",
            "ludo_gh_" + color + ".png",
            "half_" + color + ".png"};
}

} // namespace

int BoardPicture::getCell(int viewSeat, int step)
{
    if (step > RoadType::LAST_TRACK_STEP)
        return kHomeColumns.at(size_t(viewSeat - 1)).at(size_t(step - RoadType::LAST_TRACK_STEP - 1));
    const int fromFirstStart = (viewSeat - 1) * RoadType::STEP_LENGTH + step - RoadType::START_STEP;
    return kRing[size_t(fromFirstStart + RoadType::TRACK_LENGTH) % RoadType::TRACK_LENGTH];
}

Vec2 BoardPicture::getPos(int cell)
{
    if (cell >= 1 && cell <= kLastCell)
        return gridPlace(cell) * CELL_SIZE;
    const int slot = cell - getBaseCell(1, 0);
    if (slot < 0 || slot >= 16)
        return {};
    constexpr float kYard = 4.5f * CELL_SIZE, kApart = 36;
    const int piece = slot % 4;
    const Vec2 fromYard{piece % 2 ? kApart : -kApart, piece < 2 ? kApart : -kApart};
    return turned(Vec2{-kYard, -kYard} + fromYard, slot / 4 + 1);
}

Vec2 BoardPicture::getHomeOffset(int viewSeat, int place)
{
    constexpr Vec2 kOffsets[] = {{0, 13}, {-16, 0}, {16, 0}, {0, -13}};
    return turned(kOffsets[place - 1], viewSeat);
}

Vec2 BoardPicture::getHandPos(int viewSeat, int place)
{
    const float side = viewSeat <= 2 ? 1 : -1; // the first die lies nearest to the screen's edge
    return {side * (50 + 90 * float(place - 1)), 0};
}

const BoardPicture::Art& BoardPicture::getArt(int seat)
{
    static const std::array<Art, 4> art{makeArt("yellow", "diom", "ludo_huangqifla"),
                                        makeArt("blue", "gem", "ludo_lanqi"), makeArt("red", "star", "ludo_hongqi"),
                                        makeArt("green", "rect", "ludo_lvqi")};
    return art.at(size_t(seat - 1));
}

} // namespace ludo
