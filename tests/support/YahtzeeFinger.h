#pragma once

#include "app/product/yahtzee/views/match/Board.h"
#include "engine/base/Random.h"
#include "engine/nodes/NineSlice.h"
#include "engine/scene/Places.h"
#include "engine/ui/Button.h"

#include <optional>

/// Plays a match of the dice game as a person does, who touches what the scene's board allows.
class YahtzeeFinger {
public:
    static std::optional<Vec2> next(const Node& scene)
    {
        using namespace yahtzee;
        const auto* found = scene.search([](const Node& node) { return dynamic_cast<const Board*>(&node); });
        if (!found)
            return std::nullopt;
        if (auto* start = scene.find<Button>("btn_start"); start && canTouch(*start))
            return middleOf(*start);
        const auto& board = dynamic_cast<const Board&>(*found);
        if (canTouch(board.buttons().getPlay()) && Random::onceIn(2))
            return middleOf(board.buttons().getPlay());
        std::vector<const Node*> offered;
        for (int die = 0; die < kDice; ++die)
            offered.push_back(&board.dice().getBox(die));
        for (int category = Ones; category <= Chance; ++category)
            offered.push_back(&board.sheet().getBox(category));
        const Node* chosen = Random::oneOf(offered);
        if (chosen->isClickable && Random::onceIn(2))
            return middleOf(*chosen);
        if (canTouch(board.buttons().getRoll()) && Random::onceIn(4))
            return middleOf(board.buttons().getRoll());
        return std::nullopt;
    }

private:
    static bool canTouch(const Button& button) { return button.enabled() && button.visibleOnStage(); }
};
