#pragma once

#include "app/utils/views/match/TurnRing.h"

#include <functional>

namespace ludo {

class GameUser;

/// The own player's way to roll his last value again, for diamonds: a button that shows the price and works for two
/// seconds after a roll, and a panel that explains it and switches it off.
class UndoOffer {
public:
    UndoOffer(GameUser& room, Node& refresh_cont, Node& pop_up_refresh);

    /// A new turn: there may be one more undo.
    void startTurn();
    /// Offers the undo, and calls back when the time for it is over: at once when there is nothing to offer.
    void open(bool isAutoPlay, std::function<void()> onPassed);
    bool isOpen() const { return ring_->running(); }
    /// Takes the offer back; nobody is called.
    void close();

    /// Price, count and switch, as the player's record says.
    void refresh(bool isTurn, bool isRanked);
    void setCaptions();

    /// The player pays for an undo; has not enough diamonds; has switched the offer on or off.
    std::function<void()> onBuy;
    std::function<void()> onTooExpensive;
    std::function<void()> onSwitch;
    /// There is time to explain it.
    std::function<void(int hint)> onHint;

private:
    void touch();
    void togglePanel();
    void switchOption();
    void showOption();
    int price() const;
    int undosLeft() const;
    bool isWanted() const;

    GameUser& room_;
    Node& cont_;
    Node& panel_;
    TurnRing* ring_;
    ActionRun hide_;
    bool isUndone_ = false;
    int turns_ = 0;
};

} // namespace ludo
