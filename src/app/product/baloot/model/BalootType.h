#pragma once

#include <string>
#include <vector>

/// The numbers that messages use for bids, contracts and the phases of a deal, and the texts that the player reads for
/// them.
namespace baloot {

/// The bids. With Hokom a suit is trumps, with Sun none. Ashkal is a Sun in which the partner gets the open card.
enum Bid { NoBid, Sun, Ashkal, Hokom, Pass };

/// The contract as messages name it. Later rounds of bids have names of their own for Hokom and pass.
enum ContractName { NoContract, SunName, AshkalName, HokomName, SecondHokom, PassName, ConfirmHokom, Neither };

/// The number in place of a suit when a player passes. The contract of a Sun may have it, too.
constexpr int kNoSuit = 5;

/// The phases of a deal. The server sends the current one as the room's state.
enum Phase {
    Waiting,
    Started,
    Dealing,
    FirstBids,
    SecondBids,
    Confirming, // the player who has called Hokom may turn it into Sun
    ChoosingSuit,
    Doubling,
    Declaring,
    Playing,
    DealOver,
    GameOver,
};

enum DoubleLevel { NotDoubled, Double = 2, Triple, Quadruple, Gahwa };
/// Whether a player may begin a trick with a trump: after Close, only if they have nothing else.
enum DoubleMode { NoMode, Close, Open };

class BalootType {
public:
    /// The words in the menu of a round of bids: for Hokom, Sun, Ashkal and pass, in this order.
    static std::vector<std::string> bidTexts(int phase);
    static std::string bidText(int phase, int bid);
    static std::string contractKey(int contract);
    /// The text key of a level of doubling; for NotDoubled, that of a pass.
    static std::string doubleKey(int level);
    /// By how much a level of doubling multiplies the score, such as "×2"; "!" for a Gahwa, which decides the game.
    static std::string timesText(int level);
    /// A level of doubling and its mode, such as "Double & OPEN".
    static std::string doubleText(int level, int mode);
    static std::string projectText(int kind);
    /// The text key of a suit; for kNoSuit, that of a pass.
    static std::string suitKey(int suit);
    /// The ranks of cards, such as "J Q K ".
    static std::string rankNames(const std::vector<int>& cards);

    /// The stakes of private tables, unless the hall has its own.
    static const std::vector<long long>& privateStakes();
};

} // namespace baloot
