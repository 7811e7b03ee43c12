/*
 * Picks the next touch for a match from what its scene shows, and leaves the touching to the
 * caller. next() tries the start button first, then an open picker, then the roll button, and at
 * last a random piece that can be touched. Between calls it remembers only when the roll button
 * was last found out of reach, so one object should follow one match and be asked again as time
 * passes.
 */
#pragma once

#include "app/product/ludo/views/TolvaneGameScene.h"
#include "app/product/ludo/views/match/LudoSelectView.h"
#include "app/product/ludo/views/match/PlayerNode.h"
#include "engine/base/Random.h"
#include "engine/scene/Places.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Button.h"

#include <optional>

/// Plays a match of Ludo as a person does, who touches what the scene lights up.
class LudoFinger {
public:
    struct Touch {
        Vec2 place;
        bool rolls = false;
    };

    std::optional<Touch> next(const ludo::TolvaneGameScene& match)
    {
        const Node* roll = match.seatAt(1) ? match.find("head_1")->find("btn_shaizi_bg") : nullptr;
        if (auto* start = match.find<Button>("btn_start"); start && start->enabled())
            return Touch{middleOf(*start)};
        const bool canRoll = roll && roll->isClickable && roll->visibleOnStage();
        const double now = Stage::get().time();
        if (!canRoll)
            seenRollAt_ = now;
        if (auto* picker =
                match.search([](const Node& node) { return dynamic_cast<const ludo::LudoSelectView*>(&node); }))
            return Touch{middleOf(*picker->find("item"))};
        // If the button was last out of reach at 12.0, a call at 12.2 still goes on to the pieces,
        // and one at 12.4 rolls.
        if (canRoll && now - seenRollAt_ > 0.3) // waits for messages that may still be on their way
            return Touch{middleOf(*roll), true};
        return piece(match);
    }

    template <class Visit> static void forEachPiece(const ludo::TolvaneGameScene& match, Visit visit)
    {
        // Seats count from 1 and pieces from 0. An empty seat or an absent piece is skipped.
        for (int seat = 1; seat <= 4; ++seat)
            for (int id = 0; id < 4; ++id)
                if (ludo::PlayerNode* player = match.seatAt(seat); player && player->pieces.find(id))
                    visit(*player, *player->pieces.find(id));
    }

private:
    static std::optional<Touch> piece(const ludo::TolvaneGameScene& match)
    {
        std::vector<const Node*> pieces;
        forEachPiece(match, [&](ludo::PlayerNode&, const ludo::CardsNode& piece) {
            if (piece.canBeTouched())
                pieces.push_back(&piece);
        });
        if (pieces.empty())
            return std::nullopt;
        return Touch{Random::oneOf(pieces)->toScreen({})};
    }

    double seenRollAt_ = 0;
};
