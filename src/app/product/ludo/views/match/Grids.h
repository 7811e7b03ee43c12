#pragma once

#include "app/product/ludo/views/match/CardsNode.h"

#include <map>
#include <vector>

namespace ludo {

class GameUser;

/// Which pieces stand on which cell of the board, and how those that share a cell make room for each other.
class Grids {
public:
    explicit Grids(const GameUser& room) : room_(room) {}

    /// Puts a piece on this cell, and on no other.
    void add(int cell, CardsNode& piece);
    void remove(const CardsNode& piece);
    /// The pieces on a cell, in the order in which they came.
    std::vector<CardsNode*> getPieces(int cell) const;
    /// The cell of a piece; 0 while it walks.
    int getCell(const CardsNode& piece) const;

    /// Moves the pieces on a cell so that they share it.
    void arrange(int cell) const;
    /// Like arrange(), but the player sees the pieces make room.
    void makeRoom(int cell) const;

private:
    bool isPair(const std::vector<CardsNode*>& pieces) const;
    int rankOf(const CardsNode& piece) const;
    void spread(std::vector<CardsNode*> pieces, Vec2 middle) const;

    const GameUser& room_;
    std::map<int, std::vector<Ref<CardsNode>>> grids_;
};

} // namespace ludo
