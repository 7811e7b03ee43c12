#include "server/tables/BalootRobot.h"

#include "engine/base/Random.h"

#include <algorithm>
#include <stdexcept>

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
        return Hokom; // the player has called Hokom, and now confirms it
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

int BalootRobot::chooseMode(int level) const
{
    return level && referee_.hasModes() ? Random::whole(baloot::Close, baloot::Open) : int(baloot::NoMode);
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

// ---- Playing a deal without a table

namespace {

void check(bool allowed, const char* what)
{
    if (!allowed)
        throw std::logic_error(std::string("the rules refuse ") + what);
}

void declareBest(baloot::Referee& referee)
{
    for (int seat = 1; seat <= 4; ++seat) {
        const auto projects = baloot::bestOf(referee.getPlayer(seat).choices, referee.getContract().isSun());
        check(referee.mayDeclare(seat, projects), "projects");
        referee.declare(seat, projects);
    }
    referee.endDeclaring();
}

void act(baloot::Referee& referee)
{
    const BalootRobot robot(referee);
    switch (referee.getPhase()) {
    case baloot::Waiting: return referee.deal(shuffledCards());
    case baloot::ChoosingSuit: {
        const int suit = robot.chooseSuit();
        check(referee.mayChoose(suit), "a suit");
        return referee.choose(suit);
    }
    case baloot::Doubling: {
        const int level = robot.chooseDouble(), mode = robot.chooseMode(level);
        check(referee.mayDouble(level, mode), "a double");
        return referee.callDouble(level, mode);
    }
    case baloot::Declaring: return declareBest(referee);
    case baloot::Playing: {
        const int card = robot.chooseCard();
        check(referee.mayPlay(card), "a card");
        referee.play(card);
        return;
    }
    default: {
        const int bid = robot.chooseBid();
        check(referee.mayBid(bid), "a bid");
        referee.bid(bid);
    }
    }
}

} // namespace

baloot::Cards shuffledCards()
{
    baloot::Cards cards = baloot::deck();
    for (size_t left = cards.size(); left > 1; --left)
        std::swap(cards[left - 1], cards[size_t(Random::whole(0, int(left) - 1))]);
    return cards;
}

void playDeal(baloot::Referee& referee)
{
    referee.deal(shuffledCards());
    while (referee.getPhase() != baloot::DealOver && referee.getPhase() != baloot::GameOver)
        act(referee);
}

} // namespace server
