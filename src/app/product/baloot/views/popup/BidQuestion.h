#pragma once

#include "app/product/baloot/views/popup/AuctionQuestion.h"
#include "engine/nodes/Sprite.h"

#include <vector>

namespace baloot {

/// Asks for a bid: what the player could make of the open card. Whoever opened it takes it away.
class BidQuestion : public AuctionQuestion {
public:
    /// `offers` says whether he may call Sun, Ashkal, Hokom and pass.
    BidQuestion(const GameUser& room, std::vector<int> offers, std::function<void(int bid)> onChosen);

protected:
    Node* showMenu() override;

private:
    bool mayBid(int bid) const;
    void showCaller(Sprite& frame) const;

    const std::vector<int> offers_;
    const std::function<void(int bid)> onChosen_;
};

} // namespace baloot
