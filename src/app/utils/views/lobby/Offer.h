#pragma once

#include "app/utils/views/lobby/LobbyPopup.h"

class UserData;

/// The special offer that the account has: the gift for the first purchase, once it can be claimed; else a pack that
/// the server has made up for the player, the festival's pack, or the prospect of that gift.
class Offer : public LobbyPopup {
public:
    /// Whether a hall draws the eye to it. The events FIRST_RECHARGE_EVENT, GAME_BIG_GIFT_STATE and
    /// GAME_CORBAN_GIFT_STATE tell that this may have changed.
    static bool isDue();
    /// The title of the offer that opens now, in games that write it as a text.
    static std::string title();
    static Offer* open(Node& over, int z = kZ) { return over.add(std::make_unique<Offer>(), z); }
    /// The gift for the first purchase, whatever else there is.
    static void openFirstPurchase(Node& over) { over.add(std::make_unique<Offer>(true), kZ); }

    explicit Offer(bool isFirstPurchase = false) : isFirstPurchase_(isFirstPurchase) {}

protected:
    void onEnter() override;

private:
    enum Kind { FirstPurchase, Pack, Festival };
    static Kind current();

    void showGoods(const OfferStyle::Goods& goods);
    void describe(const OfferStyle::Words& words) const;
    void offer(const std::string& caption, std::function<void()> onClick);
    void offerFirstPurchase();
    /// Through the host.
    void buy(int product);
    void openStore();
    void claim();
    void decorate();

    const bool isFirstPurchase_;
    const OfferStyle& style_ = LobbyStyle::current().offer;
    OfferStyle::Goods goods_;
    /// The host may never answer. An offer that is opened anew can be bought.
    ActionRun paying_;
};
