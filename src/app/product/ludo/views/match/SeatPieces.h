#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/product/ludo/views/match/Grids.h"

#include <array>
#include <functional>

namespace ludo {

class PlayerInfo;

/// The four pieces of a seat: where they stand, which of them may move, and how they move. While a piece walks, its
/// owner's record already has it at the end of its way.
class SeatPieces {
public:
    using Done = std::function<void()>;

    /// `board` is the node that holds all pieces, with its origin in the middle of the board.
    SeatPieces(const GameUser& room, Grids& grids, Node& board, int viewSeat);

    void show(const PlayerInfo& player);
    void clear();
    CardsNode* find(int id) const;
    Vec2 getScreenPosition(int id) const;

    /// Lights up the pieces that may move, and no others. `mine`: whether the player moves them, and so can touch them.
    void setMovable(const Pieces& pieces, bool mine = true);
    std::function<void(CardsNode& piece)> onTouched;

    /// Lets pieces walk cell by cell. Those that share the last cell make room, unless they are about to be captured.
    void move(const MoveRow& move, Done done);
    void sendBack(const Pieces& pieces);
    /// Lets the pieces that their owner's record already has in the base fly there. Called when the owner has left, or
    /// has finished a quick match.
    void returnToBase();

    /// Shows a barrier where the home column begins if the owner still has to capture a piece.
    void refreshImpassable();
    std::function<void()> onImpassableTouched;

private:
    CardsNode* add(int id);
    int getCell(int step, int id) const;
    void walk(CardsNode& piece, const std::vector<int>& steps, bool sounds, Done done);
    void flyToBase(CardsNode& piece, float delay, float pointsPerSecond);

    const GameUser& room_;
    Grids& grids_;
    Node& board_;
    const int viewSeat_;
    Ref<const PlayerInfo> player_;
    std::array<int, 4> steps_{}; // how far the pieces are on the screen
    Pieces movable_;
    bool isMine_ = true;
    Ref<CardsNode> pieces_[4];
    Ref<Node> impassable_;
};

} // namespace ludo
