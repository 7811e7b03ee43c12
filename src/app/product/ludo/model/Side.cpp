#include "app/product/ludo/model/Side.h"

#include "app/utils/common/JsonValues.h"

#include <algorithm>

namespace ludo {

namespace {

template <class List, class Value> bool contains(const List& list, const Value& value)
{
    return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

bool isSamePair(const Pieces& a, const Pieces& b)
{
    return a.size() == b.size() && std::is_permutation(a.begin(), a.end(), b.begin());
}

void addOnce(std::vector<int>& steps, int step)
{
    if (!contains(steps, step))
        steps.push_back(step);
}

} // namespace

Pieces Pieces::read(const json& list)
{
    Pieces pieces;
    for (const json& entry : toList(list))
        if (const long long piece = toInteger(entry); piece >= 0 && piece < 4)
            pieces.push_back(int(piece));
    return pieces;
}

int Side::count(int step) const
{
    return int(std::count(pieceSteps.begin(), pieceSteps.end(), step));
}

void Side::put(const Pieces& pieces, int step)
{
    for (int piece : pieces)
        pieceSteps.at(size_t(piece)) = step;
}

void Side::returnToBase()
{
    for (int& step : pieceSteps)
        if (step != RoadType::MAX_STEP)
            step = RoadType::BASE_STEP;
    pairs.clear();
}

std::vector<int> Side::getSharedSteps() const
{
    std::vector<int> steps;
    for (int step : pieceSteps)
        if (count(step) > 1)
            addOnce(steps, step);
    return steps;
}

std::vector<int> Side::getStepsWithout(const Pieces& pieces) const
{
    std::vector<int> steps;
    for (int piece = 0; piece < 4; ++piece)
        if (!contains(pieces, piece))
            steps.push_back(pieceSteps.at(size_t(piece)));
    return steps;
}

void Side::addPair(const Pieces& pair)
{
    if (pair.size() == 2 && !isPair(pair))
        pairs.push_back(pair);
}

bool Side::isPair(const Pieces& pieces) const
{
    return std::any_of(pairs.begin(), pairs.end(), [&](const Pieces& pair) { return isSamePair(pair, pieces); });
}

Pieces Side::getUnit(int piece) const
{
    for (const Pieces& pair : pairs)
        if (contains(pair, piece))
            return pair;
    return {piece};
}

void Side::removePair(const Pieces& pair)
{
    auto isIt = [&](const Pieces& other) { return isSamePair(other, pair); };
    pairs.erase(std::remove_if(pairs.begin(), pairs.end(), isIt), pairs.end());
}

void Side::removePairOf(int piece)
{
    auto holdsIt = [&](const Pieces& pair) { return contains(pair, piece); };
    pairs.erase(std::remove_if(pairs.begin(), pairs.end(), holdsIt), pairs.end());
}

std::vector<int> Side::getPairSteps(const Pieces& moving) const
{
    std::vector<int> steps;
    // The side's only pair is the one that moves.
    if (moving.size() == 2 && pairs.size() == 1)
        return steps;
    for (const Pieces& pair : pairs)
        if (!isSamePair(pair, moving))
            addOnce(steps, pieceSteps.at(size_t(pair.front())));
    return steps;
}

void Side::useValue(int value)
{
    if (auto found = std::find(hand.begin(), hand.end(), value); found != hand.end())
        hand.erase(found);
}

void Side::burnSixes()
{
    for (int i = 0; i < 3; ++i)
        useValue(6);
}

} // namespace ludo
