#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

#include <utility>

namespace baloot {

/// Asks about the open card. After a lost line the card and the round of bids may be told behind the question.
class AuctionQuestion : public PopUpBaseMask {
public:
    /// Shows them as the room has them now.
    void refresh();

protected:
    explicit AuctionQuestion(const GameUser& room) : room_(room) {}
    void onEnter() override { refresh(); }
    /// Adds the menu, and returns it.
    virtual Node* showMenu() = 0;

    const GameUser& room_;

private:
    Ref<Node> menu_;
    std::pair<int, int> shown_{-1, -1};
};

} // namespace baloot
