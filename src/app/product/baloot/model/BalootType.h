#pragma once

#include <string>
#include <vector>

/// The numbers by which messages speak of a deal, and the words for them.
namespace baloot {

/// What a player bids.
enum Bid { NoBid, Sun, Ashkal, Hokom, Pass };

/// What the buyer has called. The table shows it by the same word as the menu.
enum ContractName { NoContract, SunName, AshkalName, HokomName, SecondHokom, PassName, ConfirmHokom, Neither };

/// The answer of who wants no suit.
constexpr int kNoSuit = 5;

/// How far a deal is. The table tells it as the state of the room.
enum Phase {
    Waiting,
    Started,
    Dealing,
    FirstBids,
    SecondBids,
    Confirming, // whoever has called Hokom may turn it into Sun
    ChoosingSuit,
    Doubling,
    Declaring, // projects
    Playing,
    DealOver,
    GameOver,
};

enum DoubleLevel { NotDoubled, Double = 2, Triple, Quadruple, Gahwa };
/// Whether tricks may begin with trumps: see Referee.
enum DoubleMode { NoMode, Close, Open };

class BalootType {
public:
    /// The menu of a round of bids, as the player reads it: Hokom, Sun, Ashkal, pass.
    static std::vector<std::string> bidTexts(int phase);
    /// How a bid reads in such a round, "" for one that does not exist.
    static std::string bidText(int phase, int bid);
    /// A text key, "" when there is no such contract.
    static std::string contractKey(int contract);
    /// A text key, "" when nobody doubles so.
    static std::string doubleKey(int level);
    /// "×2": how often the score counts then. A Gahwa is for the whole game.
    static std::string timesText(int level);
    /// "Double & OPEN"
    static std::string doubleText(int level, int mode);
    /// The text of a kind of project.
    static std::string projectText(int kind);
    /// The text key of a suit, or of passing it.
    static std::string suitKey(int suit);
    /// "J Q K "
    static std::string rankNames(const std::vector<int>& cards);

    /// The stakes of private tables, unless the hall has its own.
    static const std::vector<long long>& privateStakes();
};

} // namespace baloot
