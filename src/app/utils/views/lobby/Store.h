#pragma once

#include "app/utils/views/lobby/Shop.h"

/// Where the player buys gold and diamonds with money, and what else the game sells. The host app takes the money; the
/// new balances reach all views through the account.
class Store : public Shop {
public:
    enum Page { Gold = 1, Diamonds = 2, More = 3 };
    static Store* open(Node& over, int page = Gold, int z = kZ) { return over.add(std::make_unique<Store>(page), z); }

    /// Opens this page, or that for gold if the game does not have it.
    explicit Store(int page) : first_(page) {}

protected:
    void onEnter() override;

private:
    void addTabs();
    void showPage(const StoreStyle::Page& page);
    std::unique_ptr<Node> makeRow(const StoreStyle::Pack& pack, bool isBright);
    void buy(const StoreStyle::Pack& pack);

    const int first_;
    const StoreStyle& style_ = LobbyStyle::current().store;
    Ref<Node> goods_;
};
