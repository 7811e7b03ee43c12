#pragma once

#include "app/product/yahtzee/config/YahtzeeConfigHelp.h"
#include "engine/scene/Node.h"

/// A pet's head in a round frame, centred on this node's position. Empty when there is no such pet.
class PetHead : public Node {
public:
    explicit PetHead(const ItemId& petId) : petId_(petId) {}

protected:
    void onEnter() override;

private:
    ItemId petId_;
};
