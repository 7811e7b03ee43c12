#pragma once

#include "app/utils/common/Numbers.h"
#include "app/utils/config/ShopPack.h"

#include <functional>
#include <memory>

class Node;

/// What a game sells.
struct StoreStyle {
    struct Pack {
        ShopPack terms;
        std::string picture;
    };
    struct Page {
        std::string title;
        /// On its tab.
        std::string sign;
        /// For money, through the host.
        std::function<std::vector<Pack>()> packs;
        /// Takes the place of the list, for what is sold otherwise.
        std::function<std::unique_ptr<Node>()> goods = nullptr;
    };
    /// Gold and diamonds first, in this order: see Store::Page.
    std::vector<Page> pages;
    /// Behind a price.
    std::string currency = " $";
    bool closesWhenPaid = true;
    /// What the server notes when it opens. Nothing with 0.
    int log = 16;
    /// Brings life to the panel as it opens.
    std::function<void(Node& panel)> decorate = nullptr;
    /// Celebrates over the panel that the pack has been paid for.
    std::function<void(Node& panel, const ShopPack& pack)> celebrate = nullptr;

    /// A page of gold and one of diamonds. The rows of their tables have the picture of the game's store in a field of
    /// their own.
    template <class Row>
    void sell(const std::string& gold, const std::vector<Row>& (*goldPacks)(), const std::string& diamonds,
              const std::vector<Row>& (*diamondPacks)(), std::string Row::*picture)
    {
        const auto packsOf = [picture](auto table) {
            return [=] {
                std::vector<Pack> packs;
                for (const Row& row : table())
                    packs.push_back({row, "#" + row.*picture + ".png"});
                return packs;
            };
        };
        pages = {{gold, "#lobby_coin.png", packsOf(goldPacks)}, {diamonds, "#lobby_gem.png", packsOf(diamondPacks)}};
    }
};
