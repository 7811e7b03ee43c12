/*
 * Picks the next point to touch on a Baloot scene: an open popup is answered first, and only
 * without one is a lit card chosen. Each call of next() searches the scene afresh through find(),
 * and the one thing kept between calls is when the scene last offered nothing.
 */
#pragma once

#include "app/product/baloot/views/BalootGameScene.h"
#include "app/product/baloot/views/popup/AwayNotice.h"
#include "app/product/baloot/views/popup/BidQuestion.h"
#include "app/product/baloot/views/popup/DoubleQuestion.h"
#include "app/product/baloot/views/popup/SuitQuestion.h"
#include "engine/base/Random.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

#include <optional>

/// Plays Baloot as a person does, who touches what the scene offers.
class BalootFinger {
public:
    std::optional<Vec2> next(const baloot::BalootGameScene& game)
    {
        constexpr double kLook = 0.5;
        const std::optional<Vec2> touch = find(game);
        const double now = Stage::get().time();
        // Each empty look restarts the wait, so a touch is held back until more than half a second
        // after the last one. With nothing at 10.0 and a lit card from 10.1 on, the first touch
        // comes after 10.5.
        if (!touch)
            seenNothingAt_ = now;
        return now - seenNothingAt_ > kLook ? touch : std::nullopt;
    }

    template <class View> static const Node* viewOf(const Node& scene)
    {
        return scene.search([](const Node& node) { return dynamic_cast<const View*>(&node); });
    }

private:
    static std::optional<Vec2> find(const baloot::BalootGameScene& game)
    {
        using namespace baloot;
        for (const Node* menu : {viewOf<BidQuestion>(game), viewOf<SuitQuestion>(game)})
            if (menu)
                return answer(*menu);
        if (const Node* menu = viewOf<TournamentSuitQuestion>(game))
            return trumps(*menu);
        if (const Node* menu = viewOf<DoubleQuestion>(game))
            return middleOf(*menu->find(Random::whole(0, 2) ? "item_2" : "item_1"));
        if (const Node* notice = viewOf<AwayNotice>(game))
            return middleOf(*notice->find("btn"));
        return card(game);
    }
    static std::optional<Vec2> answer(const Node& menu)
    {
        // Draws again until it hits a button that can be pressed, so one of the items must be
        // enabled, or the loop never ends.
        for (;;) {
            const auto* item = menu.find<Button>("item_" + std::to_string(Random::whole(1, 4)));
            if (item->enabled())
                return middleOf(*item);
        }
    }
    static std::optional<Vec2> trumps(const Node& menu)
    {
        if (const auto* pass = menu.find<Button>("btn_pass"); pass->enabled())
            return middleOf(*pass);
        // The count has no upper end: some item must be visible, and the lowest such number wins.
        for (int suit = 1;; ++suit)
            if (const Node* item = menu.find("item_" + std::to_string(suit)); item->visible())
                return middleOf(*item);
    }
    /// Returns where to touch a card that can be played: at its left edge, since the next card may cover the rest.
    static std::optional<Vec2> card(const baloot::BalootGameScene& game)
    {
        constexpr float kFromLeft = 15;
        for (const Node* child : game.find("cards_cont1")->children())
            if (auto* card = dynamic_cast<const baloot::CardNode*>(child); card && card->isLit())
                return card->toScreen({kFromLeft, card->size().height / 2});
        return std::nullopt;
    }

    double seenNothingAt_ = 0;
};
