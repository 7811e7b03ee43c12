#pragma once

#include "app/utils/views/lobby/Shop.h"

class UserData;

/// A special offer. It is the gift for the first purchase, once that can be claimed. Otherwise it is a pack that the
/// server has made up for the player, the festival's pack, or the promise of a gift for a first purchase.
class Offer : public Shop {
public:
    /// Whether a hall draws attention to the offer. This may change with the events FIRST_RECHARGE_EVENT,
    /// GAME_BIG_GIFT_STATE and GAME_CORBAN_GIFT_STATE.
    static bool isDue();
    /// The title of the offer that opens now, in games that write it as a text.
    static std::string title();
    static Offer* open(Node& over, int z = kZ) { return over.add(std::make_unique<Offer>(), z); }
    static void openFirstPurchase(Node& over) { over.add(std::make_unique<Offer>(true), kZ); }

    explicit Offer(bool isFirstPurchase = false) : isFirstPurchase_(isFirstPurchase) {}

protected:
    void onEnter() override;

private:
    enum Kind { FirstPurchase, Pack, Festival };
    static Kind current();

    void promise(const Goods& goods);
    void describe(const OfferStyle::Words& words) const;
    void offer(const std::string& caption, std::function<void()> onClick);
    void offerFirstPurchase();
    void buy(int product);
    PrizeBox& unpack();
    void renew();
    void openStore();
    void claim();
    void receive();
    void decorate();

    const bool isFirstPurchase_;
    const OfferStyle& style_ = LobbyStyle::current().offer;
    Goods goods_;
};
