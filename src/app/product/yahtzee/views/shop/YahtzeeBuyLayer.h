#pragma once

#include "app/product/yahtzee/views/common/ItemPopup.h"

namespace yahtzee {

bool isOwned(int item);

/// The popup that describes a pet or dice, and sells them.
class YahtzeeBuyLayer : public ItemPopup {
public:
    YahtzeeBuyLayer(const ShopInfo& offer, std::function<void()> onBought)
        : ItemPopup(offer.id), offer_(offer), onBought_(std::move(onBought))
    {
    }

protected:
    void onEnter() override;

private:
    void showPrice(const std::string& button, int price, bool forDiamonds);
    void buy(int price, bool forDiamonds);
    void order(int price, bool forDiamonds);
    void showBought();

    const ShopInfo& offer_;
    const std::function<void()> onBought_;
    bool isBought_ = false;
};

} // namespace yahtzee
