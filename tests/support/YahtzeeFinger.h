#pragma once

#include "app/product/yahtzee/views/match/Board.h"
#include "engine/base/Random.h"
#include "engine/nodes/NineSlice.h"
#include "engine/ui/Button.h"

#include <optional>

/// Plays a match of the dice game as a person does, who touches what the board of the scene lets him.
class YahtzeeFinger {
public:
    /// Nothing while the scene waits for others.
    static std::optional<Vec2> next(const Node& scene)
    {
        using namespace yahtzee;
        const auto* found = scene.search([](const Node& node) { return dynamic_cast<const Board*>(&node); });
        if (!found)
            return std::nullopt;
        if (auto* start = scene.find<Button>("btn_start"); start && canTouch(*start))
            return middleOf(*start);
        const auto& board = dynamic_cast<const Board&>(*found);
        if (canTouch(board.buttons().getPlay()) && onceIn(2))
            return middleOf(board.buttons().getPlay());
        std::vector<const Node*> offered;
        for (int die = 0; die < kDice; ++die)
            offered.push_back(&board.dice().getBox(die));
        for (int category = Ones; category <= Chance; ++category)
            offered.push_back(&board.sheet().getBox(category));
        const Node* chosen = offered[size_t(Random::whole(0, int(offered.size()) - 1))];
        if (chosen->isTouched && onceIn(2))
            return middleOf(*chosen);
        if (canTouch(board.buttons().getRoll()) && onceIn(4))
            return middleOf(board.buttons().getRoll());
        return std::nullopt;
    }

private:
    static bool onceIn(int times) { return Random::whole(1, times) == 1; }
    static bool canTouch(const Button& button) { return button.enabled() && button.visibleOnStage(); }
    static Vec2 middleOf(const Node& node) { return node.toScreen({node.size().width / 2, node.size().height / 2}); }
};
