#pragma once

#include "app/utils/views/lobby/HallScene.h"

namespace baloot {

/// Where a player chooses his table.
class BalootHallScene : public HallScene {
public:
    explicit BalootHallScene(const GameEntryArgs& args) : HallScene("BalootHallScene", args) {}

protected:
    void onEnter() override;
};

} // namespace baloot
