#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

#include <nlohmann/json_fwd.hpp>

class PrizeBox;

/// Base of the popups that sell something for money. The host app takes it, and what the player has paid for comes out
/// of a box.
class Shop : public LobbyPopup {
public:
    /// Seconds after which the player can buy something again even if the host app has not answered the last payment.
    static constexpr float kLongestPayment = 15;

protected:
    using Goods = OfferStyle::Goods;

    bool isPaying() const { return paying_.running(); }
    /// Sells a product, unless the player is paying for another one. `unpack` opens the box. In a match, or when this
    /// popup has gone before the host app's answer, a notice thanks the player instead. `closes`: the popup goes once
    /// the product is paid for.
    void sell(const nlohmann::json& product, std::function<PrizeBox&()> unpack, bool closes);
    /// Opens a box with gold, diamonds or both.
    PrizeBox& showGoods(const Goods& goods);

private:
    ActionRun paying_;
};
