#pragma once

#include "app/utils/config/ShopPack.h"

#include <functional>
#include <memory>

class Node;

/// What a game sells, and how its store looks.
struct StoreStyle {
    struct Pack {
        ShopPack terms;
        std::string picture;
    };
    struct Page {
        std::string title;
        /// The picture on the page's tab.
        std::string sign;
        /// The packs that are sold for money.
        std::function<std::vector<Pack>()> packs;
        /// Makes a view in place of the list, for what is sold in another way.
        std::function<std::unique_ptr<Node>()> goods = nullptr;
    };
    /// Gold and diamonds first, in this order: see Store::Page.
    std::vector<Page> pages;
    std::string currency = " $";
    bool closesWhenPaid = true;
    /// The number under which the server notes that the store was opened. 0 is not noted.
    int log = 16;
    std::function<void(Node& panel)> decorate = nullptr;
    /// Adds the game's own effects to the box out of which a pack comes.
    std::function<void(Node& box, const ShopPack& pack)> celebrate = nullptr;

    /// Sets up a page for gold and one for diamonds. `picture` is the field of a table's row that names the pack's
    /// picture in this game.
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
