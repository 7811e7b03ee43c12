#pragma once

#include "app/product/yahtzee/views/hall/ModeLayer.h"

#include <map>

namespace yahtzee {

/// The backpack: all pets, and the dice and scratch cards that the player has.
class YahtzeePackageLayer : public ModeLayer {
protected:
    void onEnter() override;

private:
    enum Page { Pets = 1, Dice, Cards };
    struct Thing {
        int id;
        bool isOwned = true;
        int count = 0;
    };

    void show(Page page);
    void layOut();
    static std::vector<Thing> pets();
    static std::vector<Thing> dice();
    static std::vector<Thing> cards();
    std::unique_ptr<Node> makeCell(const Thing& thing);
    void markCurrent() const;

    int page_ = 0;
    std::vector<int> shownPets_; // the pets that the player had when the page was filled
    std::map<int, Node*> cells_;
};

} // namespace yahtzee
