#include "app/product/ludo/model/Board.h"

#include <algorithm>
#include <stdexcept>

namespace ludo {

namespace {

bool isOnTrack(int step)
{
    return step >= 0 && step <= RoadType::LAST_TRACK_STEP;
}

} // namespace

Pieces Moves::pieces() const
{
    Pieces all;
    for (const auto* moves : {&singles, &pairs})
        for (const Move& move : *moves)
            for (int piece : move.pieces)
                if (std::find(all.begin(), all.end(), piece) == all.end())
                    all.push_back(piece);
    return all;
}

// ---- The track

int Board::getTrackPlace(int seat, int step)
{
    return (step + (seat - 1) * RoadType::STEP_LENGTH) % RoadType::TRACK_LENGTH;
}

int Board::getDistance(int seat, int step, int otherSeat, int otherStep)
{
    if (!isOnTrack(step) || !isOnTrack(otherStep))
        return -1;
    const int distance = getTrackPlace(otherSeat, otherStep) - getTrackPlace(seat, step);
    return distance < 0 ? distance + RoadType::TRACK_LENGTH : distance;
}

bool Board::isSamePlace(int seat, int step, int otherSeat, int otherStep)
{
    return getDistance(seat, step, otherSeat, otherStep) == 0;
}

bool Board::isProtected(int seat, int step) const
{
    return isOnTrack(step) && protectedPlaces.count(getTrackPlace(seat, step)) > 0;
}

int Board::countPieces(int box) const
{
    int pieces = 0;
    for (const auto& [seat, side] : sides)
        for (int step : side->pieceSteps)
            pieces += side->inPlay && isOnTrack(step) && getTrackPlace(seat, step) == box;
    return pieces;
}

// ---- What may move

bool Board::mayMove(int seat, const Pieces& pieces, int value) const
{
    const Side& side = *sides.at(seat);
    if (pieces.size() == 1)
        return canStepAlone(side, seat, pieces[0], value);
    return pieces.size() == 2 && canStepAsPair(side, seat, pieces, value);
}

const char* Board::getFault(int seat, const Pieces& pieces) const
{
    const Side& side = *sides.at(seat);
    if (pieces.size() != 1 && pieces.size() != 2)
        return "棋子走步出现错误";
    if (pieces.size() == 2 && !side.isPair(pieces))
        return "检测不是迭子，数据可能出现问题=======";
    if (side.pieceSteps.at(size_t(pieces.front())) != side.pieceSteps.at(size_t(pieces.back())))
        return "出现错误:叠子的位置数据不一致，请检查";
    return nullptr;
}

bool Board::canStepAlone(const Side& side, int seat, int piece, int value) const
{
    const int step = side.pieceSteps.at(size_t(piece));
    if (step + value > RoadType::MAX_STEP)
        return false;
    if (step == RoadType::BASE_STEP)
        return value == 6;
    if (mode != Master)
        return true;
    // A single piece can't pass a pair or land on it, even on a pair of its own side. When the piece turns into its
    // home column, only pairs before that column are in its way.
    const bool turnsOff = step + value > RoadType::LAST_TRACK_STEP && mayGoHome(seat);
    const int way = turnsOff ? RoadType::LAST_TRACK_STEP - step : value;
    for (const auto& [otherSeat, other] : sides)
        for (int pairStep : other->getPairSteps({piece}))
            if (int distance = getDistance(seat, step, otherSeat, pairStep); distance >= 0 && distance <= way)
                return false;
    return true;
}

bool Board::canStepAsPair(const Side& side, int seat, const Pieces& pair, int value) const
{
    if (value % 2 != 0 || mode != Master || getFault(seat, pair))
        return false;
    const int step = side.pieceSteps[size_t(pair[0])];
    const int way = value / 2;
    const bool turnsOff = step + way > RoadType::LAST_TRACK_STEP && mayGoHome(seat);
    for (const auto& [otherSeat, other] : sides)
        for (int pairStep : other->getPairSteps(otherSeat == seat ? pair : Pieces())) {
            const int distance = getDistance(seat, step, otherSeat, pairStep);
            // A pair may land on another player's pair, and captures it, but never on the other pair of its own side.
            const bool blocks = otherSeat == seat ? distance <= way : distance < way && !turnsOff;
            if (distance >= 0 && blocks)
                return false;
        }
    // A pair can't land on a single piece of its own side, unless the cell is safe.
    const std::vector<int> others = side.getStepsWithout(pair);
    return std::none_of(others.begin(), others.end(), [&](int other) {
        return !RoadType::isSafe(other) && getDistance(seat, step, seat, other) == way;
    });
}

Moves Board::getOffer(int seat, const std::vector<int>& hand) const
{
    Moves moves;
    if (hand.empty())
        return moves;
    const Side& side = *sides.at(seat);
    if (std::find(hand.begin(), hand.end(), 6) != hand.end())
        for (int piece = 0; piece < 4; ++piece)
            if (side.pieceSteps[size_t(piece)] == RoadType::BASE_STEP)
                moves.singles.push_back({{piece}, 6});
    for (const Pieces& pair : side.pairs) {
        auto fits = [&](int value) { return mayMove(seat, pair, value); };
        if (auto value = std::find_if(hand.begin(), hand.end(), fits); value != hand.end())
            moves.pairs.push_back({pair, *value});
    }
    const int lowest = *std::min_element(hand.begin(), hand.end());
    for (int piece = 0; piece < 4; ++piece)
        if (side.getUnit(piece).size() == 1 && mayMove(seat, {piece}, lowest))
            moves.singles.push_back({{piece}, lowest});
    return moves;
}

std::vector<int> Board::getValues(int seat, const Pieces& pieces, const std::vector<int>& hand) const
{
    std::vector<int> values;
    for (int value : hand)
        if (std::find(values.begin(), values.end(), value) == values.end() && mayMove(seat, pieces, value))
            values.push_back(value);
    return values;
}

std::vector<Move> Board::getAllMoves(int seat, const std::vector<int>& hand) const
{
    std::vector<Move> moves;
    for (int piece = 0; piece < 4; ++piece)
        if (const Pieces unit = sides.at(seat)->getUnit(piece); unit.front() == piece) // each pair once
            for (int value : getValues(seat, unit, hand))
                moves.push_back({unit, value});
    return moves;
}

// ---- Moving

std::vector<int> Board::walk(int step, int distance, bool goesHome)
{
    if (step == RoadType::BASE_STEP)
        return {RoadType::START_STEP};
    std::vector<int> path;
    for (int next = step + 1; next <= step + distance; ++next)
        path.push_back(next <= RoadType::LAST_TRACK_STEP || goesHome ? next : next - RoadType::TRACK_LENGTH);
    return path;
}

Board::Outcome Board::move(int seat, const Pieces& pieces, int value)
{
    if (const char* fault = getFault(seat, pieces))
        throw std::invalid_argument(fault);
    Side& side = *sides.at(seat);
    const bool isPair = pieces.size() == 2;
    const int from = side.pieceSteps.at(size_t(pieces[0]));
    const int step = getPath(seat, from, isPair ? value / 2 : value).back();
    side.put(pieces, step);
    if (from == RoadType::BASE_STEP)
        return {step, {}};

    if (mode != Master)
        refreshProtection();
    if (RoadType::isSafe(step)) {
        side.removePair(pieces);
        return {step, {}};
    }
    if (mode == Master && !isPair)
        for (int other = 0; other < 4; ++other)
            if (other != pieces[0] && side.pieceSteps[size_t(other)] == step)
                side.addPair({pieces[0], other});
    return {step, capture(seat, step)};
}

/// Sends the other players' pieces on this cell back to the base, even a partner's, unless the cell is safe for them.
std::map<int, Pieces> Board::capture(int seat, int step)
{
    std::map<int, Pieces> captured;
    for (const auto& [otherSeat, other] : sides) {
        if (otherSeat == seat || !other->inPlay)
            continue;
        for (int piece = 0; piece < 4; ++piece) {
            const int otherStep = other->pieceSteps[size_t(piece)];
            if (RoadType::isSafe(otherStep) || isProtected(otherSeat, otherStep) ||
                !isSamePlace(seat, step, otherSeat, otherStep))
                continue;
            captured[otherSeat].push_back(piece);
            other->put({piece}, RoadType::BASE_STEP);
            other->removePairOf(piece);
        }
    }
    return captured;
}

void Board::refreshProtection()
{
    for (auto box = protectedPlaces.begin(); box != protectedPlaces.end();)
        box = countPieces(*box) > 1 ? std::next(box) : protectedPlaces.erase(box);
    for (const auto& [seat, side] : sides)
        if (side->inPlay)
            for (int step : side->getSharedSteps())
                if (!RoadType::isSafe(step))
                    protectedPlaces.insert(getTrackPlace(seat, step));
}

} // namespace ludo
