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
    /// `container` is the hand's place in the scene's layout.
    Hand(Node& container, bool isOwn);

    std::function<void(int card)> onPlayed;
    /// He has touched one that is not lit.
    std::function<void(int card)> onRefused;

    /// Takes on exactly these cards, at once.
    void show(const Cards& cards);
    /// The same, but what is new comes from the deck, one card after the other. Gives the seconds until the last one
    /// sets out, and until it has arrived.
    struct Times {
        float begun = 0;
        float arrived = 0;
    };
    Times deal(const Cards& cards, const Node& deck);
    /// Lets a card go, face up. Another player's may be any: nobody has seen it.
    CardNode& giveAway(int card);

    /// Only these can be played.
    void light(const Cards& cards);
    void darken() { light({}); }
    /// During the auction all cards are to be seen well.
    void setInPlay(bool inPlay);

private:
    /// Those that are new, in their order.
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
