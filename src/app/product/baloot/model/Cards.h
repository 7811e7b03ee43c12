#pragma once

#include <vector>

/// Cards as messages write them: the suit times 100, and the rank from ace, 1, to king, 13. 0 is a card that lies face
/// down.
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

/// All 32.
const Cards& deck();

/// What a trick turns on. Without trumps it is a game of Sun.
struct Trumps {
    int suit = 0;

    bool includes(int card) const { return suit && suitOf(card) == suit; }
    /// 1 is the strongest of its suit, 8 the weakest. Cards that the game does not have come after them.
    int placeOf(int card) const;
    /// What it brings to whoever wins it.
    int pointsOf(int card) const;
    /// Which of two cards takes a trick that the first of them leads.
    bool beats(int card, int leading) const;
};

/// Which cards a player may play: those of some suits and, if he has any, only those above a trump that lies there.
struct Playable {
    std::vector<int> suits;
    /// 1 and the card to beat.
    std::vector<int> toBeat;

    Cards of(const Cards& hand) const;
};

/// By suit, and in each suit the strongest last.
void sortHand(Cards& hand, Trumps trumps);

/// The cards by suit, and in each suit from the lowest rank to the ace. Among the spades, ten and ace come together at
/// the end.
Cards GlobalSort(Cards cards);

bool holds(const Cards& hand, int card);
bool holdsSuit(const Cards& hand, int suit);

} // namespace baloot
