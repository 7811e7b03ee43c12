#pragma once

#include "app/product/ludo/views/match/CardsNode.h"

#include <map>
#include <vector>

namespace ludo {

class GameUser;

/// Which pieces stand on which cell of the board, and how those that share a cell make room for each other. A piece
/// stands on one cell at most; on its way it stands on none.
class Grids {
public:
    explicit Grids(const GameUser& room) : room_(room) {}

    /// Behind those that stand there already. It leaves the cell where it stood.
    void add(int cell, CardsNode& piece);
    void remove(const CardsNode& piece);
    /// In the order in which they came.
    std::vector<CardsNode*> getPieces(int cell) const;
    /// 0 for a piece that is on its way.
    int getCell(const CardsNode& piece) const;

    /// Puts the pieces of a cell into their places.
    void arrange(int cell) const;

private:
    bool isPair(const std::vector<CardsNode*>& pieces) const;
    int rankOf(const CardsNode& piece) const;
    void spread(std::vector<CardsNode*> pieces, Vec2 middle) const;

    const GameUser& room_;
    std::map<int, std::vector<Ref<CardsNode>>> grids_;
};

} // namespace ludo
