#pragma once

#include "app/product/baloot/model/Cards.h"
#include "app/product/baloot/views/table/CardNode.h"

#include <functional>
#include <vector>

namespace baloot {

/// A hand of cards, as the model has them. Of the others' hands only the backs show. The player touches a card that is
/// lit to lift it, and once more to play it.
class Hand {
public:
    Hand(Node& container, bool isOwn);

    std::function<void(int card)> onPlayed;
    /// Called when the player has touched a card that is not lit.
    std::function<void(int card)> onRefused;

    void show(const Cards& cards);
    struct Times {
        float begun = 0;
        float arrived = 0;
    };
    /// Shows exactly these cards. The new ones fly from the deck, one after the other. Returns the seconds until the
    /// last one leaves the deck, and until it has arrived.
    Times deal(const Cards& cards, const Node& deck);
    /// Takes a card out of the hand, and turns it face up. In another player's hand only backs show, so any of them
    /// becomes this card.
    CardNode& giveAway(int card);

    void light(const Cards& cards);
    void darken() { light({}); }
    /// Sets whether tricks are being played. At other times, no card is dark.
    void setInPlay(bool inPlay);

private:
    /// Gives the hand exactly these cards. Returns the new ones.
    std::vector<CardNode*> arrange(const Cards& cards);
    CardNode& addCard(int card);
    void place(size_t index, bool slides);
    void touch(CardNode& card);
    void lower();
    bool isRaised(const CardNode& card) const { return raised_.get() == &card; }

    Node& container_;
    const bool isOwn_;
    bool isInPlay_ = false;
    std::vector<Ref<CardNode>> cards_;
    Ref<CardNode> raised_;
};

} // namespace baloot
