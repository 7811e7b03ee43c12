#include "app/product/ludo/views/match/Grids.h"

#include "app/product/ludo/model/GameUser.h"

#include <algorithm>
#include <cmath>

namespace ludo {

namespace {

/// Places a piece. It covers the pieces in rows further up, and those on its own cell with a lower `order`.
void put(CardsNode& piece, Vec2 place, float scale, int order = 0)
{
    constexpr int kMiddleRow = 100, kMostInCell = 10;
    piece.setPosition(place);
    piece.setScale(scale);
    piece.setZ(kMiddleRow - int(std::lround(place.y / BoardPicture::CELL_SIZE)) * kMostInCell + order);
}

bool isHome(int cell)
{
    for (int viewSeat = 1; viewSeat <= 4; ++viewSeat)
        if (cell == BoardPicture::getCell(viewSeat, RoadType::MAX_STEP))
            return true;
    return false;
}

} // namespace

void Grids::add(int cell, CardsNode& piece)
{
    if (getCell(piece) == cell)
        return;
    remove(piece);
    grids_[cell].push_back(&piece);
    piece.showOn(cell);
}

void Grids::remove(const CardsNode& piece)
{
    for (auto& [cell, pieces] : grids_)
        pieces.erase(std::remove_if(pieces.begin(), pieces.end(),
                                    [&](const Ref<CardsNode>& other) { return !other || other.get() == &piece; }),
                     pieces.end());
}

std::vector<CardsNode*> Grids::getPieces(int cell) const
{
    std::vector<CardsNode*> pieces;
    if (auto found = grids_.find(cell); found != grids_.end())
        for (const Ref<CardsNode>& piece : found->second)
            if (piece)
                pieces.push_back(piece.get());
    return pieces;
}

int Grids::getCell(const CardsNode& piece) const
{
    for (const auto& [cell, pieces] : grids_)
        for (const Ref<CardsNode>& other : pieces)
            if (other.get() == &piece)
                return cell;
    return 0;
}

void Grids::arrange(int cell) const
{
    const std::vector<CardsNode*> pieces = getPieces(cell);
    const Vec2 middle = BoardPicture::getPos(cell);
    const bool pair = isPair(pieces);
    for (CardsNode* piece : pieces)
        piece->showPair(pair && piece == pieces.back());
    if (isHome(cell)) {
        for (size_t i = 0; i < pieces.size() && i < 4; ++i)
            put(*pieces[i], middle + BoardPicture::getHomeOffset(pieces[i]->viewSeat, int(i) + 1), 0.5f);
    } else if (pair) {
        put(*pieces[0], middle, 1);
        put(*pieces[1], middle, 1, 1);
    } else {
        spread(pieces, middle);
    }
}

void Grids::makeRoom(int cell) const
{
    const std::vector<CardsNode*> pieces = getPieces(cell);
    std::vector<std::pair<Vec2, float>> before;
    for (const CardsNode* piece : pieces)
        before.emplace_back(piece->position(), piece->scale());
    arrange(cell);
    for (size_t i = 0; i < pieces.size(); ++i)
        pieces[i]->slideFrom(before[i].first, before[i].second);
}

bool Grids::isPair(const std::vector<CardsNode*>& pieces) const
{
    if (room_.getMode() != Master || pieces.size() != 2 || pieces[0]->seat != pieces[1]->seat)
        return false;
    for (const auto& [viewSeat, player] : room_.getRoomPlayers())
        if (player->seatId == pieces[0]->seat)
            return player->isPair({pieces[0]->id, pieces[1]->id});
    return false;
}

/// The order within a cell: the player's pieces lie on top, where they can be touched, and below them the partner's.
int Grids::rankOf(const CardsNode& piece) const
{
    if (piece.viewSeat == 1)
        return 2;
    return room_.isTeam && piece.viewSeat == 3 ? 1 : 0;
}

void Grids::spread(std::vector<CardsNode*> pieces, Vec2 middle) const
{
    std::stable_sort(pieces.begin(), pieces.end(),
                     [this](const CardsNode* a, const CardsNode* b) { return rankOf(*a) < rankOf(*b); });
    const size_t count = pieces.size();
    const float side = count == 2 ? 7 : 9;
    const float rise = count > 2 ? -6 : 0; // pieces in front stand a little lower, so that every head can be seen
    const float scale = count == 1 ? 1 : count == 2 ? 0.8f : 0.7f;
    for (size_t i = 0; i < count; ++i) {
        const float share = count == 1 ? 0 : 2 * float(i) / float(count - 1) - 1;
        put(*pieces[i], middle + Vec2{side, rise} * share, scale, int(i));
    }
}

} // namespace ludo
