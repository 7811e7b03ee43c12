#pragma once

#include "app/utils/views/match/TurnRing.h"

#include <functional>

namespace ludo {

class GameUser;

/// The button with which the player takes back the last roll and rolls again, for diamonds. While it offers an undo,
/// for some seconds after a roll, it takes the roll back; at other times it opens a panel that explains undos, and lets
/// the player switch them on and off.
class UndoOffer {
public:
    UndoOffer(GameUser& room, Node& refresh_cont, Node& pop_up_refresh);

    /// Begins a new turn, in which one undo is possible.
    void startTurn();
    /// Offers the undo. Calls `onPassed` when the time for it is over, or at once when there is nothing to offer.
    void open(bool isAutoPlay, std::function<void()> onPassed);
    bool isOpen() const { return ring_->running(); }
    /// Ends the offer without calling `onPassed`.
    void close();

    /// Shows the price of the next undo, how many are left, and whether the player wants to be offered any.
    void refresh(bool isTurn, bool hasFinished);
    void setCaptions();

    std::function<void()> onBuy;
    std::function<void()> onTooExpensive;
    std::function<void()> onSwitch;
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
