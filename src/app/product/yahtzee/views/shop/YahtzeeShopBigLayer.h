#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

struct ShopInfo;

namespace yahtzee {

/// The stall that sells pets and dice for gold or diamonds.
class YahtzeeShopBigLayer : public ModeLayer {
protected:
    void onEnter() override;

private:
    void showWares(const std::string& kind);
    void layOut();
    std::unique_ptr<Node> makeWare(const ShopInfo& offer);

    std::string kind_;
};

} // namespace yahtzee
