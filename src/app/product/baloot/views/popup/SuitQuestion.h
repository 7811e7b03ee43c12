#pragma once

#include "app/product/baloot/views/popup/AuctionQuestion.h"

#include <vector>

namespace baloot {

/// Asks a player who has called Hokom for the suit of trumps.
class SuitQuestion : public PopUpBaseMask {
public:
    SuitQuestion(std::vector<int> suits, std::function<void(int suit)> onChosen)
        : suits_(std::move(suits)), onChosen_(std::move(onChosen))
    {
    }

protected:
    void onEnter() override;

private:
    const std::vector<int> suits_;
    const std::function<void(int suit)> onChosen_;
};

/// Asks for the suit of trumps at a tournament's table, in place of a bid.
class TournamentSuitQuestion : public AuctionQuestion {
public:
    TournamentSuitQuestion(const GameUser& room, std::vector<int> suits, bool mayPass,
                           std::function<void(int suit)> onChosen)
        : AuctionQuestion(room), suits_(std::move(suits)), mayPass_(mayPass), onChosen_(std::move(onChosen))
    {
    }

protected:
    Node* showMenu() override;

private:
    const std::vector<int> suits_;
    const bool mayPass_;
    const std::function<void(int suit)> onChosen_;
};

} // namespace baloot
