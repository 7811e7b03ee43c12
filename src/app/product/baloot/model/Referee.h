#pragma once

#include "app/product/baloot/model/BalootType.h"
#include "app/product/baloot/model/Projects.h"

#include <array>

namespace baloot {

/// Leads a game of Baloot: who may bid what, which cards may be played, who wins the tricks, and the score, up to 152.
/// It has no clock and no network, and does not shuffle:
///
///     referee.deal(shuffled);
///     while (referee.mayBid(Sun))     // as long as the auction goes on, Sun may be called
///         referee.bid(choice);        // see getOffers()
///
/// Seats 1 and 3 play against 2 and 4, and the turn goes from each seat to the one after it. The referee does not
/// refuse what the rules forbid: ask mayBid(), mayChoose(), mayDouble(), mayDeclare() or mayPlay() first.
class Referee {
public:
    /// The kind of auction. With SuitsOnly, as in tournaments, players choose a suit or pass, and there is no Sun.
    enum class Auction { Full, SuitsOnly };

    struct Player {
        Cards hand;
        Projects choices;
        Projects projects;
        int tricks = 0;
        /// Whether the player has been dealt king and queen of trumps.
        bool hasBaloot = false;
    };
    struct Contract {
        int buyer = 0;
        int name = NoContract;
        int trumps = 0; // 0 in Sun
        int level = NotDoubled;
        int mode = NoMode;
        bool hasFailed = false;

        bool isSun() const { return name != NoContract && trumps == 0; }
    };
    struct Play {
        int seat;
        int card;
    };
    struct TeamResult {
        int tricks = 0;
        /// The points of the cards in the team's tricks.
        int cards = 0;
        int lastTrick = 0;
        Projects projects;
        int projectPoints = 0;
        int balootPoints = 0;
        int trickScore = 0;
        int score = 0;
    };

    explicit Referee(Auction auction = Auction::Full) : auction_(auction) {}

    static constexpr int kGoal = 152;
    static int next(int seat) { return seat % 4 + 1; }
    static int partnerOf(int seat) { return next(next(seat)); }
    static int teamOf(int seat) { return (seat + 1) % 2; }

    Phase getPhase() const { return phase_; }
    int getTurn() const { return turn_; }
    int getDealer() const { return dealer_; }
    int getFaceUp() const { return faceUp_; }
    const Contract& getContract() const { return contract_; }
    const Player& getPlayer(int seat) const { return players_.at(size_t(seat - 1)); }
    const std::vector<Play>& getTrick() const { return trick_; }
    const std::array<int, 2>& getScores() const { return scores_; }
    /// What the running deal, or the last one, has brought each team.
    const std::array<TeamResult, 2>& getResults() const { return results_; }

    /// Lets the next player deal: five cards for everybody, and one that lies face up.
    void deal(const Cards& shuffled);

    // ---- The auction

    /// Which bids may be made now: 1 or 0 for Sun, Ashkal, Hokom and pass.
    std::vector<int> getOffers() const;
    bool mayBid(int bid) const;
    /// Makes a bid. When nobody wants to play, the phase becomes Waiting, and the next player has to deal.
    void bid(int bid);

    /// Which suits may be chosen: 1 or 0 for each, from Diamonds to Spades.
    std::vector<int> getSuits() const;
    bool mayPassSuit() const;
    bool mayChoose(int suit) const;
    void choose(int suit);

    // ---- With all eight cards: doubling and projects

    /// The level of doubling that can be called now.
    int getLevel() const { return contract_.level == NotDoubled ? int(Double) : contract_.level + 1; }
    /// Whether the player who doubles now also chooses OPEN or CLOSE.
    bool hasModes() const { return !contract_.isSun() && getLevel() % 2 == 0; }
    bool mayDouble(int level, int mode) const;
    /// The seat that has called the present level, or 0. Doubler and buyer take turns.
    int getDoubler() const { return !contract_.level ? 0 : contract_.level % 2 ? contract_.buyer : doubler_; }
    /// Calls a level of doubling. Level 0 is a pass.
    void callDouble(int level, int mode);

    bool mayDeclare(int seat, const Projects& projects) const;
    void declare(int seat, const Projects& projects);
    /// Begins the tricks. Only the team with the strongest project keeps what it has declared.
    void endDeclaring();

    // ---- The tricks

    int getWinningSeat() const { return getWinningPlay().seat; }
    int getWinningCard() const { return getWinningPlay().card; }
    Playable getPlayable() const;
    bool mayPlay(int card) const;
    /// Plays a card. Returns the seat that has won the trick, or 0 while it goes on.
    int play(int card);

    /// The team that has won the game, 0 or 1; -1 while the game goes on.
    int getWinner() const;

private:
    Player& at(int seat) { return players_.at(size_t(seat - 1)); }
    Trumps trumps() const { return {contract_.trumps}; }
    void endBid();
    void buy(int name, int suit);
    bool hasDoubling() const;
    void beginDeclaring();
    const Play& getWinningPlay() const;
    int endTrick();

    void countProjects();
    TeamResult& teamAt(int seat) { return results_[size_t(teamOf(seat))]; }
    void scoreTricks(TeamResult& buyers, TeamResult& others) const;
    bool haveFailed(const TeamResult& buyers, const TeamResult& others) const;
    void settle();

    const Auction auction_;
    Phase phase_ = Waiting;
    int dealer_ = 0;
    int turn_ = 0;
    int faceUp_ = 0;
    Cards stock_;
    std::array<Player, 4> players_;
    /// The seat that has called Hokom, or 0.
    int caller_ = 0;
    bool isSecondRound_ = false;
    int doubler_ = 0;
    Contract contract_;
    std::vector<Play> trick_;
    std::array<TeamResult, 2> results_;
    std::array<int, 2> scores_{};
};

} // namespace baloot
