#pragma once

#include "app/product/baloot/model/GameUser.h"
#include "app/utils/views/common/PopUpBase.h"

#include <utility>

namespace baloot {

/// Base of the questions about the open card. They can be refreshed, since after a lost connection the server may send
/// the card later than the question.
class AuctionQuestion : public PopUpBaseMask {
public:
    void refresh();

protected:
    explicit AuctionQuestion(const GameUser& room) : room_(room) {}
    void onEnter() override { refresh(); }
    virtual Node* showMenu() = 0;

    const GameUser& room_;

private:
    Ref<Node> menu_;
    std::pair<int, int> shown_{-1, -1};
};

} // namespace baloot
