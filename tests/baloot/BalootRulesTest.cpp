#include "tests/support/BalootDeal.h"

#include <gtest/gtest.h>

namespace baloot {

namespace {

/// A deal with these hands for seats 1 to 4. Seat 1 buys at once, with the suit of the face-up card, or Sun if `trumps`
/// is 0.
class DealOf : public Referee {
public:
    DealOf(const std::array<Cards, 4>& hands, int trumps)
    {
        Cards cards;
        // Cards are dealt from the end: five to each player, the face-up card, then the rest. Seat 1 begins, since seat
        // 4 deals.
        for (const Cards& hand : hands)
            cards.insert(cards.begin(), hand.begin(), hand.begin() + 5);
        const size_t place = size_t(std::find_if(hands[0].begin() + 5, hands[0].end(),
                                                 [=](int card) { return !trumps || suitOf(card) == trumps; }) -
                                    hands[0].begin());
        cards.insert(cards.begin(), hands[0].at(place));
        for (size_t seat = 0; seat < 4; ++seat)
            for (size_t i = 5; i < 8; ++i)
                if (seat > 0 || i != place)
                    cards.insert(cards.begin(), hands[seat][i]);
        for (int i = 0; i < 4; ++i)
            deal(cards);
        for (int each : trumps ? std::vector<int>{Hokom, Pass, Pass, Pass, Hokom} : std::vector<int>{Sun})
            bid(each);
    }
    DealOf& skipDoubling()
    {
        while (getPhase() == Doubling)
            callDouble(NotDoubled, NoMode);
        return *this;
    }
    DealOf& begin()
    {
        skipDoubling();
        for (int seat = 1; seat <= 4; ++seat)
            declare(seat, bestOf(getPlayer(seat).choices, getContract().isSun()));
        endDeclaring();
        return *this;
    }
    Cards allowed() const { return getPlayable().of(getPlayer(getTurn()).hand); }
};

const std::array<Cards, 4> kSuits{Cards{101, 107, 108, 109, 110, 111, 112, 113},
                                  {201, 207, 208, 209, 210, 211, 212, 213},
                                  {301, 307, 308, 309, 310, 311, 312, 313},
                                  {401, 407, 408, 409, 410, 411, 412, 413}};
const std::array<Cards, 4> kMixed{Cards{111, 107, 201, 207, 301, 109, 312, 410},
                                  {113, 112, 213, 212, 313, 307, 407, 408},
                                  {108, 101, 208, 209, 308, 309, 401, 413},
                                  {110, 411, 210, 211, 310, 311, 409, 412}};

TEST(BalootRulesTest, CardsBeatEachOtherByTheTrumps)
{
    EXPECT_EQ(deck().size(), 32u);
    const Trumps hearts{Hearts}, sun;
    EXPECT_TRUE(hearts.beats(311, 309));
    EXPECT_TRUE(hearts.beats(309, 301));
    EXPECT_TRUE(hearts.beats(307, 101));
    EXPECT_FALSE(hearts.beats(101, 307));
    EXPECT_FALSE(hearts.beats(201, 107)) << "another suit";
    EXPECT_TRUE(sun.beats(310, 311));
    EXPECT_FALSE(sun.beats(306, 307)) << "no card of this game";

    Cards hand{401, 311, 309, 307, 101, 110, 301, 111};
    sortHand(hand, hearts);
    EXPECT_EQ(hand, (Cards{111, 110, 101, 307, 301, 309, 311, 401}));
    EXPECT_EQ(GlobalSort({401, 307, 410, 413, 101, 108, 201}), (Cards{108, 101, 201, 307, 413, 410, 401}));
}

TEST(BalootRulesTest, OnlyHigherTrumpsLightUpWhenThereAreAny)
{
    const Playable ten{{Hearts}, {1, 310}};
    EXPECT_EQ(ten.of({307, 309, 201}), (Cards{309}));
    EXPECT_EQ(ten.of({307, 308, 201}), (Cards{307, 308}));
    EXPECT_EQ((Playable{{Hearts, Clubs}, {0, 0}}.of({307, 309, 201, 101})), (Cards{307, 309, 201}));
}

TEST(BalootRulesTest, Projects)
{
    struct Case {
        const char* what;
        Cards hand;
        Projects found;
        Projects best; // what bestOf() chooses from `found` when Sun is played
    };
    const Case cases[] = {
        {"the ace follows the king", {201, 213, 212, 107, 307, 308, 407, 408}, {{212, 213, 201}}, {{212, 213, 201}}},
        {"nor begins a row", {101, 107, 108, 207, 307, 309, 407, 408}, {}, {}},
        {"six in a row are five",
         {107, 108, 109, 110, 111, 112, 207, 307},
         {{108, 109, 110, 111, 112}},
         {{108, 109, 110, 111, 112}}},
        {"eight are two",
         kSuits[0],
         {{110, 111, 112, 113, 101}, {107, 108, 109}},
         {{110, 111, 112, 113, 101}, {107, 108, 109}}},
        {"a four leaves the rest of a row",
         {110, 210, 310, 410, 107, 108, 109, 111},
         {{107, 108, 109, 110, 111}, {110, 210, 310, 410}, {107, 108, 109}},
         {{107, 108, 109, 110, 111}}},
        {"nines are nothing", {109, 209, 309, 409, 101, 201, 301, 401}, {{101, 201, 301, 401}}, {{101, 201, 301, 401}}},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(findProjects(c.hand), c.found) << c.what;
        EXPECT_EQ(bestOf(findProjects(c.hand), true), c.best) << c.what;
    }
    EXPECT_EQ(kindOf({101, 201, 301, 401}, true), FourHundred);
    EXPECT_EQ(kindOf({101, 201, 301, 401}, false), Hundred);
    EXPECT_EQ(kindOf({109, 110, 111, 112}, true), Fifty);
    EXPECT_EQ(kindOf({109, 110, 112}, true), NoProject);
}

TEST(BalootRulesTest, TheAuction)
{
    Referee referee;
    Cards cards = deck();
    referee.deal(cards);
    EXPECT_EQ(referee.getTurn(), 2);
    EXPECT_EQ(referee.getOffers(), (std::vector<int>{1, 0, 1, 1}));
    referee.bid(Pass);
    referee.bid(Pass);
    EXPECT_EQ(referee.getOffers(), (std::vector<int>{1, 1, 1, 1})) << "the last two may call Ashkal";
    referee.bid(Hokom);
    EXPECT_FALSE(referee.mayBid(Hokom)) << "Sun alone beats it";
    for (int i = 0; i < 3; ++i)
        referee.bid(Pass);
    EXPECT_EQ(referee.getPhase(), Confirming);
    EXPECT_EQ(referee.getTurn(), 4);
    EXPECT_FALSE(referee.mayBid(Pass));
    referee.bid(Hokom);
    EXPECT_EQ(referee.getContract().trumps, suitOf(referee.getFaceUp()));

    referee.deal(cards); // nobody wants the face-up suit, then seat 3 wants another one
    for (int i = 0; i < 4; ++i)
        referee.bid(Pass);
    EXPECT_EQ(referee.getPhase(), SecondBids);
    referee.bid(Hokom);
    for (int i = 0; i < 3; ++i)
        referee.bid(Pass);
    referee.bid(Hokom);
    EXPECT_EQ(referee.getPhase(), ChoosingSuit);
    EXPECT_FALSE(referee.mayChoose(suitOf(referee.getFaceUp())));
    EXPECT_FALSE(referee.mayChoose(kNoSuit));

    referee.deal(cards); // everybody passes twice
    for (int i = 0; i < 8; ++i)
        referee.bid(Pass);
    EXPECT_EQ(referee.getPhase(), Waiting);

    referee.deal(cards); // the dealer calls Ashkal, so the partner gets the face-up card
    EXPECT_EQ(referee.getDealer(), 4);
    for (int bid : {Pass, Pass, Pass, Ashkal})
        referee.bid(bid);
    EXPECT_TRUE(holds(referee.getPlayer(2).hand, referee.getFaceUp()));
    EXPECT_TRUE(referee.getContract().isSun());
    for (int seat = 1; seat <= 4; ++seat)
        EXPECT_EQ(referee.getPlayer(seat).hand.size(), 8u);
}

TEST(BalootRulesTest, InATournamentTheDealerTakesASuitWhenNobodyElseDoes)
{
    Referee referee(Referee::Auction::SuitsOnly);
    referee.deal(deck());
    EXPECT_TRUE(referee.mayChoose(suitOf(referee.getFaceUp())));
    for (int i = 0; i < 7; ++i) {
        ASSERT_TRUE(referee.mayChoose(kNoSuit)) << i;
        referee.choose(kNoSuit);
    }
    EXPECT_EQ(referee.getTurn(), referee.getDealer());
    EXPECT_FALSE(referee.mayChoose(kNoSuit));
    EXPECT_FALSE(referee.mayChoose(suitOf(referee.getFaceUp())));
}

TEST(BalootRulesTest, Doubling)
{
    DealOf deal(kMixed, Diamonds);
    EXPECT_EQ(deal.getTurn(), 2);
    EXPECT_FALSE(deal.mayDouble(Triple, NoMode));
    EXPECT_FALSE(deal.mayDouble(Double, NoMode)) << "open or closed";
    deal.callDouble(NotDoubled, NoMode);
    EXPECT_EQ(deal.getTurn(), 4) << "the other opponent is asked, too";
    deal.callDouble(Double, Close);
    EXPECT_EQ(deal.getTurn(), 1);
    deal.callDouble(Triple, NoMode);
    EXPECT_EQ(deal.getTurn(), 4);
    deal.begin();
    EXPECT_EQ(deal.getContract().level, Triple);
    EXPECT_FALSE(holdsSuit(deal.allowed(), Diamonds)) << "closed";

    EXPECT_EQ(DealOf(kMixed, 0).getPhase(), Declaring) << "in Sun only against who is far ahead";
}

TEST(BalootRulesTest, InSunOnlyTheLeadersAreDoubled)
{
    const auto isAhead = [](const Referee& referee, int team) { return referee.getScores()[size_t(team)] > 100; };
    for (const int buyer : {1, 2}) {
        std::optional<Referee> game;
        while (!game || isAhead(*game, 0) == isAhead(*game, 1))
            game && game->getWinner() < 0 ? server::playDeal(*game) : void(game.emplace());
        Referee& referee = *game;
        referee.deal(deck());
        while (referee.getTurn() != buyer)
            referee.bid(Pass);
        referee.bid(Sun);
        EXPECT_EQ(referee.getPhase() == Doubling, isAhead(referee, Referee::teamOf(buyer))) << buyer;
    }
}

TEST(BalootRulesTest, WhichCardsMayBePlayed)
{
    DealOf deal(kMixed, Diamonds);
    deal.begin();
    EXPECT_EQ(deal.allowed().size(), 8u);
    deal.play(109);
    EXPECT_EQ(deal.allowed(), (Cards{113, 112})) << "no higher one: any trump";
    deal.play(112);
    EXPECT_EQ(deal.allowed(), (Cards{108, 101}));
    deal.play(108);
    EXPECT_EQ(deal.play(110), 1) << "the nine is higher than the ten";

    deal.play(107);
    EXPECT_EQ(deal.allowed(), (Cards{113})) << "a led trump has to be beaten";
    deal.play(113);
    EXPECT_EQ(deal.allowed(), (Cards{101}));
    deal.play(101);
    EXPECT_EQ(deal.allowed().size(), 7u) << "no card of the suit, nor a trump";
    EXPECT_EQ(deal.play(409), 3);
    EXPECT_FALSE(deal.mayPlay(111)) << "not in this hand";
}

TEST(BalootRulesTest, WhoCannotFollowTrumpsUnlessThePartnerWins)
{
    // Seats 2 and 4 have no clubs.
    const std::array<Cards, 4> hands{Cards{201, 207, 208, 209, 111, 107, 307, 407},
                                     {109, 108, 301, 308, 309, 408, 409, 410},
                                     {210, 211, 212, 213, 112, 310, 311, 411},
                                     {110, 101, 113, 312, 313, 401, 412, 413}};
    DealOf deal(hands, Diamonds);
    deal.begin();
    deal.play(201);
    EXPECT_EQ(deal.allowed(), (Cards{109, 108}));
    deal.play(108);
    EXPECT_EQ(deal.allowed(), (Cards{210, 211, 212, 213}));
    deal.play(210);
    EXPECT_EQ(deal.allowed().size(), 8u);
}

TEST(BalootRulesTest, TheScore)
{
    struct Case {
        const char* what;
        int trumps;
        DoubleLevel level;
        int us, them;
    };
    // Each player holds a whole suit, and so the projects 100 and Sira. Since all players' projects are equal, only
    // those of the first player and their partner count.
    const Case cases[] = {
        {"all tricks with two 100s and two Siras, and Baloot", Diamonds, NotDoubled, 25 + 24 + 2, 0},
        {"doubled, but for Baloot", Diamonds, Double, 2 * (25 + 24) + 2, 0},
        {"a Gahwa decides the game", Diamonds, Gahwa, Referee::kGoal + 2, 0},
        {"Sun", 0, NotDoubled, 44 + 48, 0},
    };
    for (const Case& c : cases) {
        DealOf deal(kSuits, c.trumps);
        for (int level = Double; level <= c.level; ++level)
            deal.callDouble(level, deal.hasModes() ? Open : NoMode);
        deal.begin();
        while (deal.getPhase() == Playing)
            deal.play(deal.allowed().front());
        EXPECT_EQ(deal.getScores(), (std::array{c.us, c.them})) << c.what;
        EXPECT_EQ(deal.getWinner(), c.level == Gahwa ? 0 : -1) << c.what;
    }
}

TEST(BalootRulesTest, AGahwaDecidesTheGameAndLeavesTheOthersWhatTheyHad)
{
    Referee referee;
    while (std::min(referee.getScores()[0], referee.getScores()[1]) == 0)
        server::playDeal(referee);
    const std::array<int, 2> before = referee.getScores();
    referee.deal(deck());
    for (int bid : {Hokom, Pass, Pass, Pass, Hokom})
        referee.bid(bid);
    while (referee.getPhase() == Doubling)
        referee.callDouble(referee.getLevel(), referee.hasModes() ? Open : NoMode);
    referee.endDeclaring();
    while (referee.getPhase() == Playing)
        referee.play(server::BalootRobot(referee).chooseCard());
    ASSERT_EQ(referee.getPhase(), GameOver);
    EXPECT_GE(referee.getResults()[size_t(referee.getWinner())].score, Referee::kGoal);
    for (size_t team = 0; team < 2; ++team)
        EXPECT_EQ(referee.getScores()[team], before[team] + referee.getResults()[team].score);
}

TEST(BalootRulesTest, BuyersWithFewerPointsGetNothing)
{
    // Seat 1 has bought with a suit whose best cards seat 2 holds.
    const std::array<Cards, 4> hands{Cards{107, 108, 207, 208, 307, 112, 308, 407},
                                     {111, 109, 101, 110, 113, 201, 301, 401},
                                     {209, 211, 212, 309, 311, 312, 408, 409},
                                     {210, 213, 310, 313, 410, 411, 412, 413}};
    DealOf deal(hands, Diamonds);
    deal.begin();
    while (deal.getPhase() == Playing)
        deal.play(server::BalootRobot(deal).chooseCard());
    const auto& [buyers, others] = deal.getResults();
    EXPECT_TRUE(deal.getContract().hasFailed);
    EXPECT_EQ(buyers.score, 0);
    EXPECT_GE(others.score, 16);
}

TEST(BalootRulesTest, WhoWinsADoubledDealHasAllOfIt)
{
    for (const int level : {int(NotDoubled), int(Double), int(Quadruple)}) {
        DealOf deal(kMixed, Diamonds);
        for (int each = Double; each <= level; ++each)
            deal.callDouble(each, deal.hasModes() ? Open : NoMode);
        deal.begin();
        while (deal.getPhase() == Playing)
            deal.play(server::BalootRobot(deal).chooseCard());
        const auto& [buyers, others] = deal.getResults();
        ASSERT_FALSE(deal.getContract().hasFailed);
        const int baloot = others.balootPoints / 10; // the others keep their points for Baloot in any case
        EXPECT_EQ(others.score > baloot, level == NotDoubled) << level;
        EXPECT_EQ(buyers.score + others.score, 16 * std::max(level, 1) + baloot) << level;
    }
}

TEST(BalootRulesTest, BuyersWithAllTricksKeepThemWhateverTheOthersDeclare)
{
    const std::array<Cards, 4> hands{Cards{101, 110, 113, 301, 310, 313, 401, 410},
                                     {208, 209, 210, 211, 212, 107, 307, 308},
                                     {207, 213, 201, 109, 111, 112, 311, 312},
                                     {407, 408, 409, 411, 412, 413, 108, 309}};
    for (const auto& [level, scores] : {std::pair(NotDoubled, std::array{44, 28}), {Double, {2 * (44 + 28), 0}}}) {
        DealOf deal(hands, 0);
        if (level == Double)
            deal.callDouble(level, NoMode);
        deal.begin();
        while (deal.getPhase() == Playing)
            deal.play(deal.allowed().front());
        EXPECT_FALSE(deal.getContract().hasFailed);
        EXPECT_EQ(deal.getScores(), scores);
    }
}

TEST(BalootRulesTest, MadeUpPlayersFinishTheirGames)
{
    for (auto auction : {Referee::Auction::Full, Referee::Auction::SuitsOnly})
        for (int game = 0; game < 20; ++game) {
            Referee referee(auction);
            int deals = 0;
            while (referee.getWinner() < 0 && ++deals < 100)
                ASSERT_NO_THROW(BalootDeal(referee).play());
            EXPECT_GE(referee.getWinner(), 0);
        }
}

} // namespace

} // namespace baloot
