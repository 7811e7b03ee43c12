#pragma once

#include "app/utils/config/ContentField.h"

/// A pack of gold or diamonds that a shop sells for money.
struct ShopPack {
    /// The number by which the host app knows the product.
    std::string id = rowKey();
    int index = field("index");
    int gold_num = field("gold_num").optional();
    int diamond_num = field("diamond_num").optional();
    /// The gold or diamonds that come on top of the amount.
    int give = field("give");
    /// What comes on top, as a share of the amount: ".2", or "" for nothing.
    std::string discount = field("discount");
    /// The price in US dollars.
    double price = field("price");
};
