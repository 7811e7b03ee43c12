#pragma once

#include "app/product/baloot/views/popup/AuctionQuestion.h"
#include "engine/nodes/Sprite.h"

#include <vector>

namespace baloot {

/// Asks the player for a bid on the open card. The scene removes the question.
class BidQuestion : public AuctionQuestion {
public:
    /// `offers` has a 1 for each bid that the player may call, in the order Sun, Ashkal, Hokom, pass.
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
