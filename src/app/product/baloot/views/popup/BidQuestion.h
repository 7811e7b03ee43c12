#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"
#include "engine/nodes/Sprite.h"

#include <vector>

namespace baloot {

/// Asks for a bid: what the player could make of the open card. Whoever opened it takes it away.
class BidQuestion : public PopUpBaseMask {
public:
    /// `offers` says whether he may call Sun, Ashkal, Hokom and pass.
    BidQuestion(const GameUser& room, std::vector<int> offers, std::function<void(int bid)> onChosen);

protected:
    void onEnter() override;

private:
    bool mayBid(int bid) const;
    void showCaller(Sprite& frame) const;

    const GameUser& room_;
    const std::vector<int> offers_;
    const std::function<void(int bid)> onChosen_;
};

} // namespace baloot
