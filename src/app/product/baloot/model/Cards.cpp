#include "app/product/baloot/model/Cards.h"

#include <algorithm>
#include <iterator>
#include <tuple>

namespace baloot {

namespace {

struct Strength {
    int rank;
    int points;
};

/// The ranks of the trump suit and of the other suits, with their points, from the strongest to the weakest.
constexpr Strength kTrumps[] = {{Jack, 20}, {Nine, 14}, {Ace, 11},  {Ten, 10},
                                {King, 4},  {Queen, 3}, {Eight, 0}, {Seven, 0}};
constexpr Strength kOthers[] = {{Ace, 11}, {Ten, 10}, {King, 4},  {Queen, 3},
                                {Jack, 2}, {Nine, 0}, {Eight, 0}, {Seven, 0}};

const Strength* find(int card, bool isTrump)
{
    const auto& order = isTrump ? kTrumps : kOthers;
    const Strength* found = std::find_if(std::begin(order), std::end(order),
                                         [&](const Strength& each) { return each.rank == rankOf(card); });
    return found == std::end(order) ? nullptr : found;
}

} // namespace

const Cards& deck()
{
    static const Cards cards = [] {
        Cards all;
        for (int suit = Diamonds; suit <= Spades; ++suit)
            for (const Strength& each : kOthers)
                all.push_back(suit * 100 + each.rank);
        return all;
    }();
    return cards;
}

int Trumps::placeOf(int card) const
{
    const Strength* strength = find(card, includes(card));
    return strength ? int(strength - (includes(card) ? kTrumps : kOthers)) + 1 : int(std::size(kOthers)) + 1;
}

int Trumps::pointsOf(int card) const
{
    const Strength* strength = find(card, includes(card));
    return strength ? strength->points : 0;
}

bool Trumps::beats(int card, int leading) const
{
    return suitOf(card) == suitOf(leading) ? placeOf(card) < placeOf(leading) : includes(card);
}

Cards Playable::of(const Cards& hand) const
{
    Cards allowed, higher;
    for (int card : hand) {
        if (std::find(suits.begin(), suits.end(), suitOf(card)) == suits.end())
            continue;
        allowed.push_back(card);
        const bool mustBeat = toBeat.size() > 1 && toBeat[0] == 1 && toBeat[1] > 0;
        if (mustBeat && Trumps{suitOf(card)}.placeOf(card) < Trumps{suitOf(toBeat[1])}.placeOf(toBeat[1]))
            higher.push_back(card);
    }
    if (allowed.empty())
        return hand; // no card fits the server's message: the player may try any
    return higher.empty() ? allowed : higher;
}

void sortHand(Cards& hand, Trumps trumps)
{
    std::sort(hand.begin(), hand.end(), [&](int a, int b) {
        return suitOf(a) != suitOf(b) ? suitOf(a) < suitOf(b) : trumps.placeOf(a) > trumps.placeOf(b);
    });
}

Cards GlobalSort(Cards cards)
{
    const auto placeOf = [](int card) {
        const bool isAce = rankOf(card) == Ace;
        const bool comesLast = suitOf(card) == Spades && (isAce || rankOf(card) == Ten);
        const int suit = suitOf(card) > Spades ? Diamonds : std::max<int>(suitOf(card), Diamonds);
        return std::tuple(suit, comesLast, isAce ? King + 1 : rankOf(card));
    };
    std::stable_sort(cards.begin(), cards.end(), [&](int a, int b) { return placeOf(a) < placeOf(b); });
    return cards;
}

bool holds(const Cards& hand, int card)
{
    return std::find(hand.begin(), hand.end(), card) != hand.end();
}

bool holdsSuit(const Cards& hand, int suit)
{
    return std::any_of(hand.begin(), hand.end(), [=](int card) { return suitOf(card) == suit; });
}

} // namespace baloot
