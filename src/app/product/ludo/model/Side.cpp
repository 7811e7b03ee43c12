#include "app/product/ludo/model/Side.h"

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

// ---- Pieces

int Side::count(int step) const
{
    return int(std::count(diceData.begin(), diceData.end(), step));
}

void Side::updateDiceData(const Pieces& pieces, int step)
{
    for (int piece : pieces)
        diceData.at(size_t(piece)) = step;
}

void Side::returnToBase()
{
    for (int& step : diceData)
        if (step != RoadType::MAX_STEP)
            step = RoadType::BASE_STEP;
    overlapDices.clear();
}

std::vector<int> Side::getRepeatedBoxId() const
{
    std::vector<int> steps;
    for (int step : diceData)
        if (count(step) > 1)
            addOnce(steps, step);
    return steps;
}

std::vector<int> Side::getOtherDicesBoxId(const Pieces& pieces) const
{
    std::vector<int> steps;
    for (int piece = 0; piece < 4; ++piece)
        if (!contains(pieces, piece))
            steps.push_back(diceData.at(size_t(piece)));
    return steps;
}

// ---- Pairs

void Side::addToOverlapDices(const Pieces& pair)
{
    if (pair.size() == 2 && !checkOverlapDices(pair))
        overlapDices.push_back(pair);
}

bool Side::checkOverlapDices(const Pieces& pieces) const
{
    return std::any_of(overlapDices.begin(), overlapDices.end(),
                       [&](const Pieces& pair) { return isSamePair(pair, pieces); });
}

Pieces Side::getOverlapDices(int piece) const
{
    for (const Pieces& pair : overlapDices)
        if (contains(pair, piece))
            return pair;
    return {piece};
}

void Side::removeOverlapDices(const Pieces& pair)
{
    auto isIt = [&](const Pieces& other) { return isSamePair(other, pair); };
    overlapDices.erase(std::remove_if(overlapDices.begin(), overlapDices.end(), isIt), overlapDices.end());
}

void Side::removeOverlapDicesById(int piece)
{
    auto holdsIt = [&](const Pieces& pair) { return contains(pair, piece); };
    overlapDices.erase(std::remove_if(overlapDices.begin(), overlapDices.end(), holdsIt), overlapDices.end());
}

std::vector<int> Side::getOverlapDicesBoxIdExclude(const Pieces& moving) const
{
    std::vector<int> steps;
    // Who has a single pair and moves two pieces moves that pair.
    if (moving.size() == 2 && overlapDices.size() == 1)
        return steps;
    for (const Pieces& pair : overlapDices)
        if (!isSamePair(pair, moving))
            addOnce(steps, diceData.at(size_t(pair.front())));
    return steps;
}

// ---- The hand

void Side::reduceHandCards(int value)
{
    if (auto found = std::find(hand_cards.begin(), hand_cards.end(), value); found != hand_cards.end())
        hand_cards.erase(found);
}

void Side::burnSixes()
{
    for (int i = 0; i < 3; ++i)
        reduceHandCards(6);
}

} // namespace ludo
