#include "server/tables/BalootRobot.h"

#include <algorithm>

namespace server {

namespace {

long countSuit(const baloot::Cards& cards, int suit)
{
    return std::count_if(cards.begin(), cards.end(), [=](int card) { return baloot::suitOf(card) == suit; });
}

long countRank(const baloot::Cards& cards, int rank)
{
    return std::count_if(cards.begin(), cards.end(), [=](int card) { return baloot::rankOf(card) == rank; });
}

} // namespace

baloot::Cards BalootRobot::handWithFaceUp() const
{
    baloot::Cards cards = hand();
    cards.push_back(referee_.getFaceUp());
    return cards;
}

bool BalootRobot::isGoodFor(int suit) const
{
    using namespace baloot;
    const Cards cards = handWithFaceUp();
    const bool isStrong = holds(cards, suit * 100 + Jack) || holds(cards, suit * 100 + Nine);
    const long sideAces = countRank(cards, Ace) - holds(cards, suit * 100 + Ace);
    return isStrong && countSuit(cards, suit) >= 3 && sideAces > 0;
}

int BalootRobot::chooseBid() const
{
    using namespace baloot;
    const Cards cards = handWithFaceUp();
    if (referee_.mayBid(Sun) && countRank(cards, Ace) >= 2 && countRank(cards, Ten) >= 1)
        return Sun;
    if (!referee_.mayBid(Pass))
        return Hokom; // he has called it, and confirms
    const bool isSecond = referee_.getPhase() == SecondBids;
    for (int suit = Diamonds; suit <= Spades; ++suit)
        if (referee_.mayBid(Hokom) && (suit == suitOf(referee_.getFaceUp())) != isSecond && isGoodFor(suit))
            return Hokom;
    return Pass;
}

int BalootRobot::chooseSuit() const
{
    int best = 0;
    for (int suit = baloot::Diamonds; suit <= baloot::Spades; ++suit)
        if (referee_.mayChoose(suit) &&
            (!best || countSuit(hand(), suit) + 4 * isGoodFor(suit) > countSuit(hand(), best) + 4 * isGoodFor(best)))
            best = suit;
    return referee_.mayChoose(baloot::kNoSuit) && !isGoodFor(best) ? baloot::kNoSuit : best;
}

int BalootRobot::chooseDouble() const
{
    const int trumps = referee_.getContract().trumps;
    return trumps && countSuit(hand(), trumps) >= 4 ? referee_.getLevel() : 0;
}

bool BalootRobot::isPartnerWinning() const
{
    return !referee_.getTrick().empty() && referee_.getWinningSeat() == baloot::Referee::partnerOf(referee_.getTurn());
}

int BalootRobot::chooseCard() const
{
    const baloot::Trumps trumps{referee_.getContract().trumps};
    baloot::Cards cards = referee_.getPlayable().of(hand());
    std::sort(cards.begin(), cards.end(), [&](int a, int b) {
        const std::pair costA{trumps.includes(a), trumps.pointsOf(a)}, costB{trumps.includes(b), trumps.pointsOf(b)};
        return costA != costB ? costA < costB : trumps.placeOf(a) > trumps.placeOf(b);
    });
    if (isPartnerWinning()) {
        const auto side = std::find_if(cards.rbegin(), cards.rend(), [&](int card) { return !trumps.includes(card); });
        return side == cards.rend() ? cards.front() : *side;
    }
    if (!referee_.getTrick().empty())
        for (int card : cards)
            if (trumps.beats(card, referee_.getWinningCard()))
                return card;
    return cards.front();
}

} // namespace server
