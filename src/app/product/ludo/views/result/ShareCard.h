#pragma once

#include "app/product/ludo/model/GameUser.h"
#include "app/utils/common/LayoutParts.h"
#include "app/utils/views/common/PopUpBase.h"

namespace ludo {

/// Base of the cards that lie over a match's result while it is shared. They stay until ResultShare removes them.
class ShareCard : public PopUpBaseMask, public LayoutParts {
protected:
    explicit ShareCard(const GameUser& room) : PopUpBaseMask(kDark), room_(room) {}

    /// Returns these rows with the player's own first. If it is missing, an empty row comes first.
    std::vector<ResultRow> ownFirst(const std::vector<ResultRow>& players) const;

    void load(const std::string& layout);
    void showOwnValues(const ResultRow& own);
    /// Shows a player as a piece with their face, in the frame of the rank `place`.
    void showHero(Node& hero, const ResultRow& player, int place, bool isCrowned);
    void showOther(Node& head, const ResultRow& player);

    void showLabel(const std::string& name, const std::string& key, float width = 0) const;

    const GameUser& room_;

private:
    void fitHero();
    void hideUncounted(const ResultRow& own);
};

} // namespace ludo
