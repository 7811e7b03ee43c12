#pragma once

#include "app/product/ludo/model/RoomMessages.h"
#include "app/product/ludo/views/match/Grids.h"

#include <array>
#include <functional>

namespace ludo {

class PlayerInfo;

/// The four pieces of a seat: where they stand, which of them may move, and how they do. The player's record is ahead
/// of them while they walk.
class SeatPieces {
public:
    using Done = std::function<void()>;

    /// `board` is the node that holds all pieces, with its origin in the middle of the board.
    SeatPieces(const GameUser& room, Grids& grids, Node& board, int viewSeat);

    /// The player's pieces, on the cells that his record names. They take the place of those that were there.
    void show(const PlayerInfo& player);
    void clear();
    /// Nothing when the piece does not exist.
    CardsNode* find(int id) const;
    Vec2 getScreenPosition(int id) const;

    /// Lights up those that may move and darkens the others. The player can touch his own.
    void setMovable(const Pieces& pieces, bool mine = true);
    std::function<void(CardsNode& piece)> onTouched;

    /// Walks cell by cell. The pieces that share the last cell make room, unless they are about to be captured.
    void move(const MoveRow& move, Done done);
    /// Captured: they shiver and go back to the base.
    void sendBack(const Pieces& pieces);
    /// Whoever is on his way returns: the player has left, or has won a quick match.
    void returnToBase();

    /// In the modes that ask for a capture first: a barrier before the home column.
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
    std::array<int, 4> steps_{}; // as they can be seen
    Pieces movable_;
    bool isMine_ = true;
    Ref<CardsNode> pieces_[4];
    Ref<Node> impassable_;
};

} // namespace ludo
