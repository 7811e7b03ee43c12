#pragma once

#include <vector>

/// Cards are numbers, as in the messages: the suit times 100, plus the rank, from 1 for the ace to 13 for the king. 0
/// is a card that lies face down.
namespace baloot {

enum Suit { Diamonds = 1, Clubs, Hearts, Spades };
enum Rank { Ace = 1, Seven = 7, Eight, Nine, Ten, Jack, Queen, King };

using Cards = std::vector<int>;
constexpr int kFullHand = 8;

inline int suitOf(int card)
{
    return card / 100;
}
inline int rankOf(int card)
{
    return card % 100;
}

const Cards& deck();

/// The trump suit. 0 in Sun, which has no trumps.
struct Trumps {
    int suit = 0;

    bool includes(int card) const { return suit && suitOf(card) == suit; }
    /// How strong a card is in its suit, from 1, the strongest, to 8.
    int placeOf(int card) const;
    int pointsOf(int card) const;
    bool beats(int card, int leading) const;
};

/// Which cards a player may play: those of `suits`. If `toBeat` names a trump, only higher trumps, as long as the
/// player has any.
struct Playable {
    std::vector<int> suits;
    /// 1 and the trump to beat, as in the message; empty if the player need not beat any.
    std::vector<int> toBeat;

    Cards of(const Cards& hand) const;
};

/// Sorts a hand by suit, and within each suit from the weakest card to the strongest.
void sortHand(Cards& hand, Trumps trumps);

/// Sorts cards by suit, and within each suit from the lowest rank to the ace. Among the spades, the ten comes right
/// before the ace.
Cards GlobalSort(Cards cards);

bool holds(const Cards& hand, int card);
bool holdsSuit(const Cards& hand, int suit);

} // namespace baloot
